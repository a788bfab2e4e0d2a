#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sockets/ZDSocket.h"

class ZDECharacterController;

/// On a socket that takes dolls: hides parts of the doll while it is in there, as a shower hides shoes and gloves.
/// On the shelf and in saves the doll is complete. Whomever it holds stays in its arm, and is seen.
class ZDESocketContentManager : public ZDBehaviour {
public:
    enum class HideTag : int32_t {
        CharacterGloves = 1,
        CharacterHair = 2,
        CharacterWig = 4,
        CharacterHat = 8,
        CharacterItems = 16,  // in both hands
        CharacterAccessory = 32,
        CharacterGlasses = 64,
        CharacterMask = 128,
        CharacterShoes = 256
    };

    HideTag hideTags{};    // a sum of them
    bool discard = false;  // the things in those sockets fall out

    void ShowHideObjects(bool show);
    void ShowHide(ZDSocket* target, bool show);
    void OnSocketReceive(Object* sender, ZDDraggableObject* draggable);
    void OnSocketRemove(Object* sender, ZDDraggableObject* draggable);
    void OnCharacterMenuEnter(Object* sender);
    void OnCharacterMenuExit(Object* sender);
    void BeforeSave();
    void AfterSave();

protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;
    Ref<ZDECharacterController> character;
    std::vector<ZDSocket::KeptFree> keptFree;
    bool isSaving = false;

    static void Describe(TypeBuilder<ZDESocketContentManager>& type);
    friend TypeAccess;
};
