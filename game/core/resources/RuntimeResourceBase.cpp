#include "game/core/resources/RuntimeResourceBase.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/json/Json.h"

Ref<Object> RuntimeResourceBase::Load() {
    if (_loaded) return GetObject();
    if (!ResourceLoader) return nullptr;
    if (Ref<Object> present = GetObject()) Log::Error(Text() + " already got a reference: " + present->Text(), this);
    Ref<Object> object = ResourceLoader->Load(_resourceIdentifier);
    if (object) {
        SetObject(object);
        _loaded = true;
    } else {
        Log::Error(Json::Write(_resourceIdentifier), this);
    }
    return object;
}

void RuntimeResourceBase::Unload() {
    if (!_loaded || !ResourceLoader) return;
    _loaded = false;
    SetObject(nullptr);
}

void RuntimeResourceBase::Describe(TypeBuilder<RuntimeResourceBase>& type) {
    type.Name("Game", "RuntimeResourceBase");
    type.Base<Component>();
    type.Field("_resourceIdentifier", &RuntimeResourceBase::_resourceIdentifier);
    type.Field("_loadOnRoomChange", &RuntimeResourceBase::_loadOnRoomChange);
}
template struct Registered<RuntimeResourceBase>;
