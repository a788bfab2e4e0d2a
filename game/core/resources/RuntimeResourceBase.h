#pragma once
#include <memory>
#include "engine/scene/Component.h"
#include "game/core/resources/IResourceLoader.h"
#include "game/core/resources/RuntimeResourceIdentifier.h"

class ResourceLoader;

/// A place in the scene that is filled from the resource pack while its room is shown.
class RuntimeResourceBase : public Component {
public:
    static inline std::shared_ptr<IResourceLoader> ResourceLoader;  // set by the boot

    bool LoadOnRoomChange() const { return _loadOnRoomChange; }
    void SetResourceIdentifier(RuntimeResourceIdentifier identifier) { _resourceIdentifier = std::move(identifier); }
    Ref<Object> Load();
    void Unload();

    virtual Ref<Object> GetObject() = 0;         // what it shows now
    virtual void SetObject(Object* object) = 0;  // one of the wrong kind empties it

private:
    RuntimeResourceIdentifier _resourceIdentifier;  // saved
    bool _loadOnRoomChange = true;                  // saved
    bool _loaded = false;

    static void Describe(TypeBuilder<RuntimeResourceBase>& type);
    friend TypeAccess;
};
