#include "game/wizard/flight/ZDCWizardMinigameScore.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "game/kit/Sounds.h"
#include "game/wizard/flight/ZDCWizardMinigameManager.h"

static const ContentName<ZDCWizardMinigameScore> ScoringFlyer("MinigameDragon", NameOf::Tag);

void ZDCWizardMinigameScore::TriggerBegan(Collider&, Collider& other) {
    Ref<ZDCWizardMinigameManager> game = ZDCWizardMinigameManager::Instance;
    if (!game || other.Owner().tag != ScoringFlyer) return;
    game->UpdateScore();
    Kit::PlaySound(scoreSound);
}

void ZDCWizardMinigameScore::Describe(TypeBuilder<ZDCWizardMinigameScore>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardMinigameScore");
    type.Base<ZDBehaviour, ContactReceiver>();
    type.Field("scoreSound", &ZDCWizardMinigameScore::scoreSound);
}
template struct Registered<ZDCWizardMinigameScore>;
