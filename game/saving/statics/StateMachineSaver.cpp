#include "game/saving/statics/StateMachineSaver.h"
#include <optional>
#include "engine/animation/StateMachine.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/serialization/field/USerializer.h"

/// A kind that is not saved is absent. Each variable is stored as its `name` and `value`.
struct VariabilesSaveData {
    template <class T> using Variables = std::optional<std::vector<engine::StateVariable<T>>>;

    std::string state;
    Variables<int> integers;
    Variables<bool> boleans;
    Variables<float> floats;
    Variables<std::string> strings;
    Variables<Vec3> vector3s;
    Variables<Vec2> vector2s;
    Variables<Color> colors;

    /// Calls `use(stored, live)` for each kind that the saver has chosen.
    template <class F> void ForChosenKinds(const StateMachineSaver& saver, engine::StateVariables& live, F use) {
        if (saver.saveInt) use(integers, live.ints);
        if (saver.saveBool) use(boleans, live.bools);
        if (saver.saveFloat) use(floats, live.floats);
        if (saver.saveString) use(strings, live.texts);
        if (saver.saveVector3) use(vector3s, live.vec3s);
        if (saver.saveVector2) use(vector2s, live.vec2s);
        if (saver.saveColor) use(colors, live.colors);
    }

    static void Describe(TypeBuilder<VariabilesSaveData>& type) {
        type.Name("Game", "Zandrel.Custom.StateMachineSaver+VariabilesSaveData");
        type.Field("state", &VariabilesSaveData::state);
        type.Field("integers", &VariabilesSaveData::integers);
        type.Field("boleans", &VariabilesSaveData::boleans);
        type.Field("floats", &VariabilesSaveData::floats);
        type.Field("strings", &VariabilesSaveData::strings);
        type.Field("vector3s", &VariabilesSaveData::vector3s);
        type.Field("vector2s", &VariabilesSaveData::vector2s);
        type.Field("colors", &VariabilesSaveData::colors);
    }
};
template struct Registered<VariabilesSaveData>;

void StateMachineSaver::Save(USerializer& serializer, SerializerOutput& output) {
    StateMachine& machine = *Owner().Get<StateMachine>();
    VariabilesSaveData data;
    if (saveState) data.state = machine.State();
    data.ForChosenKinds(*this, machine.variables, [](auto& stored, const auto& live) { stored = live; });
    if (!serializer.Serialize(output, data)) Log::Error("Failed to serialize VariabilesSaveData!", this);
}

void StateMachineSaver::Load(USerializer& serializer, SerializerInput& input) {
    StateMachine& machine = *Owner().Get<StateMachine>();
    VariabilesSaveData data;
    if (!serializer.TryDeserialize(input, data)) return Log::Error("Failed to deserialize VariabilesSaveData!", this);
    data.ForChosenKinds(*this, machine.variables, [&](const auto& stored, const auto&) {
        if (!stored) return;
        for (const auto& [name, value] : *stored)
            if (auto* variable = machine.variables.Find<std::remove_const_t<decltype(value)>>(name)) *variable = value;
    });
    if (saveState && !data.state.empty()) machine.SetState(data.state);
}

void StateMachineSaver::Describe(TypeBuilder<StateMachineSaver>& type) {
    type.Name("Game", "Zandrel.Custom.StateMachineSaver");
    type.Base<StaticSaverBase>();
    type.Requires<StateMachine>();
    type.Field("saveState", &StateMachineSaver::saveState);
    type.Field("saveInt", &StateMachineSaver::saveInt);
    type.Field("saveBool", &StateMachineSaver::saveBool);
    type.Field("saveFloat", &StateMachineSaver::saveFloat);
    type.Field("saveString", &StateMachineSaver::saveString);
    type.Field("saveVector2", &StateMachineSaver::saveVector2);
    type.Field("saveVector3", &StateMachineSaver::saveVector3);
    type.Field("saveColor", &StateMachineSaver::saveColor);
}
template struct Registered<StateMachineSaver>;
