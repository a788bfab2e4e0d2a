#include "game/wizard/dozaz/ZDCWizardDozazShrine.h"
#include <algorithm>
#include <cmath>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Blend.h"
#include "game/kit/Children.h"
#include "game/kit/Colors.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"

namespace {
constexpr int DozazParts = 3;
constexpr float ShrineStageTime = 0.2f, ShrinePlatformTop = 0.315f;

Color ShrineGemColor(ZDDraggableObject& gem) { return gem.Sprites()->MainSprite()->color; }

void TintShrineHole(ZDSocket& hole, Color color) {
    if (Ref<SpriteRenderer> light = hole.Owner().Above<SpriteRenderer>()) light->color = color;
}
}

void ZDCWizardDozazShrine::Start() {
    dozazArea->OnReceivedObject.Add(this, &ZDCWizardDozazShrine::HandleDozazReceived);
    for (const Ref<ZDSocket>& hole : gemHoles) {
        hole->OnReceivedObject.Add(this, &ZDCWizardDozazShrine::HandleReceivedGem);
        hole->OnRemovedObject.Add(this, &ZDCWizardDozazShrine::HandleRemovedGem);
    }
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCWizardDozazShrine::FinishShow);
    index = IsRaised() ? LastStage() : 0;
}

void ZDCWizardDozazShrine::HandleDozazReceived(Object*, ZDDraggableObject*) {
    if (IsRaised() && !dozazArea->isRestoring) BeginFading();
}

void ZDCWizardDozazShrine::HandleReceivedGem(Object* sender, ZDDraggableObject* gem) {
    auto& hole = static_cast<ZDSocket&>(*sender);
    TintShrineHole(hole, ShrineGemColor(*gem));
    if (hole.isRestoring) return;
    if (IsRaised() && !isMoving) BeginFading();
    else if (!isRising) Move(true);
}

void ZDCWizardDozazShrine::HandleRemovedGem(Object* sender, ZDDraggableObject*) {
    TintShrineHole(static_cast<ZDSocket&>(*sender), Kit::WithAlpha(Kit::White, 0));
    if (HasGem()) BeginFading();
    else Move(false);
}

void ZDCWizardDozazShrine::BeginFading() {
    if (dozazArea->Count() == 0) return;
    StopRoutine(dyeing);
    StopRoutine(glowing);
    dyeing = StartRoutine(ChangeColors());
    glowing = StartRoutine(FadeGlow());
}

// What lies in the sockets is out of reach too, but keeps the collider that it stands on. The holes stay open: gems
// come in handfuls.
void ZDCWizardDozazShrine::DisableEverything(bool doDisable) {
    bc2dList.clear();
    if (!doDisable) return;
    Kit::EachBelow<BoxCollider>(&Owner(), Inactive::Skip, [this](BoxCollider& box) {
        if (box.IsTrigger() && !Kit::Contains(gemHoles, box.Owner().Get<ZDSocket>())) bc2dList.push_back(box.Lock());
    });
}

// A move takes over from a running one, at the stage that is shown.
void ZDCWizardDozazShrine::Move(bool up) {
    StopRoutine(moving);
    DisableEverything(true);
    isMoving = true;
    isRising = up;
    moving = StartRoutine(BeginMoveShrine(up));
}

Routine ZDCWizardDozazShrine::BeginMoveShrine(bool up) {
    if (!up && dozazArea->Count() > 0) {
        BeginFading();
        co_await Seconds(1);
    }
    float time = static_cast<float>(std::max(0, LastStage() - 2)) * ShrineStageTime;
    Tweens::Stop(&dozazArea->Owner());
    Tweens::Start(&dozazArea->Owner(), {.to = OnlyY(up ? ShrinePlatformTop : 0),
                                        .time = time,
                                        .delay = up ? 0.25f : 0,
                                        .ease = Ease::Linear,
                                        .local = true});
    Kit::PlaySoundAt(*this, up ? moveUpSound : moveDownSound);
    co_await MoveShrine(up);
}

Routine ZDCWizardDozazShrine::MoveShrine(bool up) {
    for (;;) {
        ShowStage(index + (up ? 1 : -1));
        if (index == (up ? LastStage() : 0)) break;
        co_await Seconds(ShrineStageTime);
    }
    isMoving = isRising = false;
    if (up) BeginFading();
    if (!dyeing) DisableEverything(false);
}

Routine ZDCWizardDozazShrine::ChangeColors() {
    if (bc2dList.empty()) DisableEverything(true);
    Kit::PlaySoundAt(*this, changeColorSound);
    std::vector<Dye> dyes = Dyes();
    for (float t : Kit::Blend(1)) {
        for (const Dye& dye : dyes)
            if (dye.part) dye.part->color = Kit::Mix(dye.from, dye.to, t);
        co_await NextFrame();
    }
    dyeing = {};
    DisableEverything(false);
}

Routine ZDCWizardDozazShrine::FadeGlow() {
    for (float t : Kit::Blend(1)) {
        ShowGlow(1 - std::abs(2 * t - 1));
        co_await NextFrame();
    }
}

void ZDCWizardDozazShrine::FinishShow() {
    if (isMoving || dyeing)
        for (const Dye& dye : Dyes()) dye.part->color = dye.to;
    Kit::StopShow(*this);
    isMoving = isRising = false;
    dyeing = {};
    DisableEverything(false);
    ShowGlow(0);
    ShowStage(HasGem() ? LastStage() : 0);
    dozazArea->SetLocalPositionY(HasGem() ? ShrinePlatformTop : 0);
}

bool ZDCWizardDozazShrine::IsRaised() const { return stageSr->sprite == Kit::At(stageSprites, LastStage()); }

bool ZDCWizardDozazShrine::HasGem() const {
    return std::ranges::any_of(gemHoles, [](const Ref<ZDSocket>& hole) { return hole->Count() > 0; });
}

int ZDCWizardDozazShrine::LastStage() const { return std::max(0, Kit::Count(stageSprites) - 1); }

void ZDCWizardDozazShrine::ShowStage(int stage) {
    index = Kit::Limited(stage, Kit::Count(stageSprites));
    stageSr->sprite = Kit::At(stageSprites, index);
}

void ZDCWizardDozazShrine::ShowGlow(float alpha) {
    if (bigPinkGlow) bigPinkGlow->color = Kit::WithAlpha(Kit::White, alpha);
}

std::vector<ZDCWizardDozazShrine::Dye> ZDCWizardDozazShrine::Dyes() const {
    std::vector<Dye> dyes;
    Ref<ZDDraggableObject> dozaz = dozazArea->FirstChild();
    for (int i = 0; dozaz && i < DozazParts; ++i) {
        Ref<SceneObject> object = Kit::ChildAt(dozaz->Sprites()->Owner(), i);
        Ref<SpriteRenderer> part = object ? object->Get<SpriteRenderer>() : nullptr;
        Ref<ZDEDataHolder> own = object ? object->Get<ZDEDataHolder>() : nullptr;
        if (!part || !own) continue;
        Ref<ZDDraggableObject> gem = Kit::Has(gemHoles, i) ? Kit::At(gemHoles, i)->FirstChild() : nullptr;
        dyes.push_back({part, part->color, gem ? ShrineGemColor(*gem) : own->colors});
    }
    return dyes;
}

void ZDCWizardDozazShrine::Describe(TypeBuilder<ZDCWizardDozazShrine>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardDozazShrine");
    type.Base<ZDBehaviour>();
    type.Field("gemHoles", &ZDCWizardDozazShrine::gemHoles);
    type.Field("stageSprites", &ZDCWizardDozazShrine::stageSprites);
    type.Field("stageSr", &ZDCWizardDozazShrine::stageSr);
    type.Field("dozazArea", &ZDCWizardDozazShrine::dozazArea);
    type.Field("bigPinkGlow", &ZDCWizardDozazShrine::bigPinkGlow);
    type.Field("changeColorSound", &ZDCWizardDozazShrine::changeColorSound);
    type.Field("moveUpSound", &ZDCWizardDozazShrine::moveUpSound);
    type.Field("moveDownSound", &ZDCWizardDozazShrine::moveDownSound);
}
template struct Registered<ZDCWizardDozazShrine>;
