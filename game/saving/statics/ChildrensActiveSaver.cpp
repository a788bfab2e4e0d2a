#include "game/saving/statics/ChildrensActiveSaver.h"
#include <algorithm>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/serialization/field/USerializer.h"

struct ChildrensData {
    int32_t ID = 0;
    bool ActiveSelf = false;

    static void Describe(TypeBuilder<ChildrensData>& type) {
        type.Name("Game", "Zandrel.Custom.ChildrensActiveSaver+ChildrensData");
        type.Field("ID", &ChildrensData::ID);
        type.Field("ActiveSelf", &ChildrensData::ActiveSelf);
    }
};
template struct Registered<ChildrensData>;

void ChildrensActiveSaver::Save(USerializer& serializer, SerializerOutput& output) {
    auto identifiers = Owner().AllBelow<ZDIdentifier>(Inactive::Include);
    std::vector<ChildrensData> children;
    for (const Ref<ZDIdentifier>& child : identifiers) children.push_back({child->ID, child->Owner().IsActive()});
    if (!serializer.Serialize(output, children)) Log::Error("Failed to serialize childrens!", this);
}

void ChildrensActiveSaver::Load(USerializer& serializer, SerializerInput& input) {
    std::vector<ChildrensData> children;
    if (!serializer.TryDeserialize(input, children)) return Log::Error("Failed to deserialize childrens!", this);
    auto identifiers = Owner().AllBelow<ZDIdentifier>(Inactive::Include);
    for (const ChildrensData& child : children) {
        auto found = std::ranges::find_if(identifiers, [&](const auto& each) { return each && each->ID == child.ID; });
        if (found != identifiers.end()) (*found)->Owner().SetActive(child.ActiveSelf);
    }
}

void ChildrensActiveSaver::Describe(TypeBuilder<ChildrensActiveSaver>& type) {
    type.Name("Game", "Zandrel.Custom.ChildrensActiveSaver");
    type.Base<StaticSaverBase>();
}
template struct Registered<ChildrensActiveSaver>;
