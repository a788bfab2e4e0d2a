#include "game/saving/statics/FixturesSaver.h"
#include <algorithm>
#include "engine/animation/StateVariables.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/IFixture.h"
#include "game/serialization/field/USerializer.h"

using FixtureStates = std::vector<engine::StateVariable<int>>;

/// Calls `act(fixture, name)`. Two may have one name: then their order counts.
template <class F> void FixturesSaver::EachFixture(F act) {
    auto parts = Owner().AllBelow<Component>(Inactive::Include);
    const size_t start = Owner().Path().size();
    for (const Ref<Component>& part : parts)
        if (auto* fixture = dynamic_cast<IFixture*>(part.Get()))
            act(*fixture, part->Owner().Path().substr(start) + ":" + std::string(TypeOf(*part).Name()));
}

void FixturesSaver::Save(USerializer& serializer, SerializerOutput& output) {
    FixtureStates states;
    EachFixture([&](const IFixture& fixture, const std::string& name) {
        states.push_back({name, fixture.KeptState()});
    });
    serializer.Serialize(output, states);
}

void FixturesSaver::Load(USerializer& serializer, SerializerInput& input) {
    FixtureStates states;
    serializer.TryDeserialize(input, states);
    EachFixture([&](IFixture& fixture, const std::string& name) {
        auto found = std::ranges::find(states, name, &engine::StateVariable<int>::name);
        if (found == states.end()) return;
        const int state = found->value;
        states.erase(found);
        if (state != fixture.KeptState()) Log::Try([&] { fixture.TakeUpState(state); }, this);
    });
}

void FixturesSaver::Describe(TypeBuilder<FixturesSaver>& type) {
    type.Name("Game", "FixturesSaver");
    type.Base<StaticSaverBase>();
}
template struct Registered<FixturesSaver>;
