#include "game/behaviours/carrying/ZDEOnGroundSound.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/kit/Sounds.h"

void ZDEOnGroundSound::CollisionBegan(const Collision& collision) {
    Kit::PlaySoundAt(*this, collision.other.Owner().Layer() == PhysicsLayer::Net ? ballInNet : ballHittingGround);
}

void ZDEOnGroundSound::Describe(TypeBuilder<ZDEOnGroundSound>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEOnGroundSound");
    type.Base<ZDInteractive, ContactReceiver>();
    type.Field("ballHittingGround", &ZDEOnGroundSound::ballHittingGround);
    type.Field("ballInNet", &ZDEOnGroundSound::ballInNet);
}
template struct Registered<ZDEOnGroundSound>;
