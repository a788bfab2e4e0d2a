#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/world/RoomInformations.h"

struct ITorvaneStoreHelper;
class ScriptableStringValue;

/// A thing in a room that opens another of the maker's apps, after a save, or leads to its page in the store.
class TorvaneButton : public ZDInteractive {
public:
    RoomInformations goTo;  // where the player goes on after coming back
    Ref<ScriptableStringValue> coreApp;

    void Installed() { FadeComplete(); }
    void NotInstalled();
    void SetSceneObjectActive(bool val) { SetActive(val); }

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Ref<ITorvaneStoreHelper> _iTorvaneStoreHelper;

    void FadeComplete();

    static void Describe(TypeBuilder<TorvaneButton>& type);
    friend TypeAccess;
};
