#pragma once
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/sockets/SensitiveType.h"

class ZDDraggableObject;
class ZDECharacterController;
class ZDSocket;

/// Hides parts of the doll that wears or holds a thing: hair and hat under a helmet. A hidden socket is
/// hidden with what it holds. In saves the doll is complete.
class ZDEDraggableContentManager : public Component {
public:
    enum HideTag : int32_t {  // flags
        CharacterGloves = 1,
        CharacterHair = 2,
        CharacterWig = 4,
        CharacterHat = 8,
        CharacterItems = 16,
        CharacterAccessory = 32,
        CharacterGlasses = 64,
        CharacterMask = 128,
        CharacterMouth = 256
    };

    HideTag hideTags{};
    std::vector<SensitiveType> socketTags;  // in which it hides them
    bool showHiddenObjectsInMenu = false;   // while the doll is parked

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    Ref<ZDDraggableObject> draggable;
    Ref<ZDECharacterController> character;
    bool isSaving = false;

    void OnSocketReceive(Object* sender, ZDSocket* socket);
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket);
    void OnCharacterMenuEnter(Object* sender);
    void OnCharacterMenuExit(Object* sender);
    void BeforeSave();
    void AfterSave();
    void ShowHideObjects(bool show);

    static void Describe(TypeBuilder<ZDEDraggableContentManager>& type);
    friend TypeAccess;
};
