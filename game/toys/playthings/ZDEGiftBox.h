#pragma once
#include "game/core/objects/ZDInteractive.h"

/// A present that a tap unwraps, or a doll's hand. It stays open until it leaves play, and comes back wrapped.
class ZDEGiftBox : public ZDInteractive {
public:
    Ref<SceneObject> wraper, gift;
    Ref<SceneObject> particle;  // blueprint of the effect
    bool revealed = false;

protected:
    void Start() override;
    void OnTapped(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;

private:
    void ShowState();
    void Unwrap(float delay);
    void WrapAgain(Object* sender);
    Routine YReveal(float delay);

    static void Describe(TypeBuilder<ZDEGiftBox>& type);
    friend TypeAccess;
};
