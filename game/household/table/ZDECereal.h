#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDDraggableObject;
class ZDEBowl;
class ZDEInstantiateParticleSystem;
class ZDHovering;
class ZDSocket;

/// A box or ladle that snaps above a bowl, tilts and pours ten pieces a second into it until it is full.
class ZDECereal : public ZDBehaviour {
public:
    Delegate OnFinnished;  // the bowl is full
    bool leftPour = false;
    Ref<Sprite> cerealSprite;
    Ref<ZDEInstantiateParticleSystem> instPs;
    Ref<ParticleSystem> cerealParticle;  // that of `instPs`, until somebody sets another
    float addItemDelay = 0;              // how long a piece falls
    Ref<AudioClip> fillSound;
    Ref<SpriteRenderer> soup;  // of a ladle: a mouth eats it, and only while it is shown the ladle pours

    void HandleEnter(Object* sender, ZDSocket* socket);
    void HandlePour(Object* sender, ZDSocket* socket);
    void HandleReset(Object* sender, Vec2 position);
    void HandleReset(Object* sender, ZDSocket*) { HandleReset(sender, Vec2{}); }
    void SwitchRecieve();
    void StartParticle();
    void StopParticle();
    void BeforeSaveHandler() { StopRoutines(); }

protected:
    void Start() override;

private:
    Kit::Voice fillSoundController{Kit::Voice::Heard::Everywhere};
    bool actionCalled = false;  // `OnFinnished` was raised since it last poured
    Ref<ZDDraggableObject> dho;
    bool canRecieve = false;  // the next piece is due
    Ref<ZDEBowl> bowl;

    bool IsEmptyLadle() const;
    void Feed(Object* sender, ZDHovering* hover);
    Routine IEAddItem(Ref<ZDEBowl> target);

    static void Describe(TypeBuilder<ZDECereal>& type);
    friend TypeAccess;
};
