#pragma once
#include <array>
#include "engine/core/math/Vec3.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/identifiers/RSceneObject.h"

class ZDDraggableObject;
class ZDEInstantiateParticleSystem;
class ZDSocket;

/// Gives each staff of the four kinds, of which dolls may keep any number, a copy of the effect of its element, which
/// plays while the staff sits in a socket. Saves hold no copies, because a staff may be stored with another room.
class ZDCWizardSecretRoomWizardParticleSystem : public Component {
public:
    Ref<ZDEInstantiateParticleSystem> psInstRain, psInstFire, psInstLeaf, psInstSnow;
    Vec3 particleLocalPositionLeft, particleLocalEulerLeft, particleLocalPositionRight, particleLocalEulerRight;
    RSceneObject blueStaff, redStaff, brownStaff, whiteStaff;

protected:
    void Start() override;

private:
    struct Light {
        int32_t kind;
        Ref<ZDEInstantiateParticleSystem> effect;
    };

    std::array<Light, 4> Lights() const;
    static Ref<ZDEInstantiateParticleSystem> EffectOn(const SceneObject& staff);
    void GiveEffects();
    void GiveEffect(Object* sender, ZDDraggableObject* thing);
    void Staff_OnOverSocketRecieve(Object* sender, ZDSocket* socket);
    void Staff_OnRemovedFromSocket(Object* sender, ZDSocket* socket);
    void StaffPosition(const ZDSocket* socket, ZDEInstantiateParticleSystem& effect) const;
    void StartParticleOnTheBeginning(const SceneObject& staff, ZDEInstantiateParticleSystem& effect) const;

    static void Describe(TypeBuilder<ZDCWizardSecretRoomWizardParticleSystem>& type);
    friend TypeAccess;
};
