#pragma once
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDDraggableObject;
class ZDSocket;

/// A clam whose socket takes only pearls, and in which a pearl glows while it is open. Its shell is moved by a frame
/// animation beside it.
class ZDCFairyClamPeal : public ZDInteractive, public IFixture {
public:
    bool isOpen = false;
    Ref<ParticleSystem> glowEffect;
    RSceneObject rSocket;
    Ref<SceneObject> pearl;         // shown while the socket holds one
    Ref<AudioClip> sound1, sound2;  // opening, closing
    Ref<AudioClip> sound3;          // after opening; closing cuts it short

    int KeptState() const override { return isOpen; }
    void TakeUpState(int) override { OnPointerDown(nullptr, {}); }

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Ref<ZDSocket> sock;
    Kit::Voice ac1, ac2, ac3;

    void ZDSharing_OnAfterLoad();
    bool Sock_IgnoreInterogations(ZDDraggableObject* dho, Vec2 position);
    void Sock_OnContentChanged(Object* sender, ZDDraggableObject* dho);
    void ShowPearl();

    static void Describe(TypeBuilder<ZDCFairyClamPeal>& type);
    friend TypeAccess;
};
