#include "game/wizard/flight/ZDCWizardBottomCollider.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/kit/Sounds.h"
#include "game/wizard/flight/ZDCWizardMinigameManager.h"

static const ContentName<ZDCWizardBottomCollider> FallingFlyer("MinigameDragon", NameOf::Tag);

void ZDCWizardBottomCollider::TriggerBegan(Collider&, Collider& other) {
    if (other.Owner().tag != FallingFlyer) return;  // a child may bring toys along: they fall and fly as ever
    if (Ref<ZDCWizardMinigameManager> game = ZDCWizardMinigameManager::Instance; game && !game->isDead) {
        Kit::PlaySoundAt(*this, deadSOund);
        game->StopGame();
    }
    if (Ref<Body> body = other.Owner().Get<Body>(); body && stopDragon)
        body->SetConstraints(Body::FreezeX | Body::FreezeY);
}

void ZDCWizardBottomCollider::Describe(TypeBuilder<ZDCWizardBottomCollider>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardBottomCollider");
    type.Base<ZDBehaviour, ContactReceiver>();
    type.Field("deadSOund", &ZDCWizardBottomCollider::deadSOund);
    type.Field("stopDragon", &ZDCWizardBottomCollider::stopDragon);
}
template struct Registered<ZDCWizardBottomCollider>;
