#include "game/behaviours/data/ZDEDataHolder.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

static Ref<ZDEDataHolder> BagOf(const Component* thing) {
    return thing ? thing->Owner().Get<ZDEDataHolder>() : nullptr;
}

bool ZDEDataHolder::FlagOf(const Component* thing) {
    Ref<ZDEDataHolder> bag = BagOf(thing);
    return bag && bag->bools;
}

bool ZDEDataHolder::IsNamed(const Component* thing, std::string_view name) {
    Ref<ZDEDataHolder> bag = BagOf(thing);
    return bag && !name.empty() && bag->strings == name;
}

bool ZDEDataHolder::Holds(const SceneObject& object, const std::string& name) {
    const Ref<ZDEDataHolder> bag = object.Get<ZDEDataHolder>();
    return bag && bag->strings == name;
}

void ZDEDataHolder::Describe(TypeBuilder<ZDEDataHolder>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDataHolder");
    type.Base<Component>();
    type.Field("bools", &ZDEDataHolder::bools);
    type.Field("boolsArray", &ZDEDataHolder::boolsArray);
    type.Field("ints", &ZDEDataHolder::ints);
    type.Field("floats", &ZDEDataHolder::floats);
    type.Field("strings", &ZDEDataHolder::strings);
    type.Field("colors", &ZDEDataHolder::colors);
    type.Field("sceneObjectsArray", &ZDEDataHolder::sceneObjectsArray);
}
template struct Registered<ZDEDataHolder>;
