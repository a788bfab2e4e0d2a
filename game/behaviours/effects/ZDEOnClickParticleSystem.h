#pragma once
#include "game/core/objects/ZDInteractive.h"

/// Plays a fresh copy of an effect where a finger taps a draggable or presses a clickable.
class ZDEOnClickParticleSystem : public ZDInteractive {
public:
    DelegatePosition OnCreateParticleSystem;  // the sender is the copy
    Delegate OnPlayParticleSystem;            // before the copy is made
    Ref<AudioClip> sound;
    Ref<SceneObject> ps;          // the effect's blueprint
    bool setRotationZero = true;  // else it is turned like the blueprint

    void PlayParticleSystem(bool callEvent, float posX, float posY);
    void CreateParticleSystem(Vec2 position, bool callEvent);

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnTapped(Object* sender, Vec2 position) override;
    virtual void DestroyCreatedPs(SceneObject* createdPs, float delay);

private:
    void SortAboveMe(SceneObject& copy);

    static void Describe(TypeBuilder<ZDEOnClickParticleSystem>& type);
    friend TypeAccess;
};
