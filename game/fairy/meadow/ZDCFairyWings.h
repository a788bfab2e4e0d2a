#pragma once
#include <vector>
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDClickableObject;
class ZDEInstantiateParticleSystem;

/// The wing shop: a tap on a pair of wings gives their like to the doll in its socket.
class ZDCFairyWings : public ZDBehaviour {
public:
    struct ClickableWithSprite {
        Ref<Sprite> wingsSprite;
        Ref<ZDClickableObject> wingsClick;  // has its picture on its own object

        static void Describe(TypeBuilder<ClickableWithSprite>& type);
    };

    std::vector<ClickableWithSprite> wings;
    Ref<AudioClip> wingApplySound, wingApplySoundFeatherEffect;
    Ref<ZDEInstantiateParticleSystem> wingSystem;
    RComponent rSocket;

protected:
    void Start() override;

private:
    Kit::Voice ac, ac2;

    void Co_wingsClick_OnPointerDown(Object* sender, Vec2 position);
    const ClickableWithSprite* GetClickableWithSprite(const ZDClickableObject* co) const;
    Routine FadeOutWings(Ref<ZDClickableObject> button);

    static void Describe(TypeBuilder<ZDCFairyWings>& type);
    friend TypeAccess;
};
