#include "game/castle/twins/ZDCCastleGenericBedLever.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/kit/Children.h"
#include "game/kit/Lists.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"

constexpr float BedLeverLeft = 115, BedLeverRight = 355;

void ZDCCastleGenericBedLever::Start() {
    lever = Kit::ChildAt(Owner(), 0);
    Kit::RestNowAndBeforeSaves(this, &ZDCCastleGenericBedLever::Rest);
}

void ZDCCastleGenericBedLever::OnPointerDown(Object*, Vec2) {
    if (leverToRight) PlayanimationLeverToLeft();
    else PlayAnimationLeverToRight();
    leverToRight = !leverToRight;

    if (listOfCollors.empty()) return;
    if (!Kit::Has(listOfCollors, colorIndex)) colorIndex = 0;
    for (const auto& part : spritesToCollor)
        if (part) part->color = Kit::At(listOfCollors, colorIndex);
    ++colorIndex;
}

void ZDCCastleGenericBedLever::PlayanimationLeverToLeft() {
    Kit::PlaySoundAt(*this, bedleverArmOff);
    Swing(BedLeverLeft);
}

void ZDCCastleGenericBedLever::PlayAnimationLeverToRight() {
    Kit::PlaySoundAt(*this, bedLeverArmOn);
    Swing(BedLeverRight);
}

void ZDCCastleGenericBedLever::Swing(float angle) {
    if (lever)
        Tweens::Start(lever, {.kind = TweenKind::RotateTo, .to = OnlyZ(angle), .time = 0.5f, .ease = Ease::InBack});
}

void ZDCCastleGenericBedLever::Rest() {
    Kit::StopShow(*this);
    if (lever) lever->Place().SetWorldAngles({0, 0, leverToRight ? BedLeverRight : BedLeverLeft});
}

void ZDCCastleGenericBedLever::Describe(TypeBuilder<ZDCCastleGenericBedLever>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleGenericBedLever");
    type.Base<ZDInteractive>();
    type.Field("bedleverArmOff", &ZDCCastleGenericBedLever::bedleverArmOff);
    type.Field("bedLeverArmOn", &ZDCCastleGenericBedLever::bedLeverArmOn);
    type.Field("spritesToCollor", &ZDCCastleGenericBedLever::spritesToCollor);
    type.Field("listOfCollors", &ZDCCastleGenericBedLever::listOfCollors);
    type.Field("leverToRight", &ZDCCastleGenericBedLever::leverToRight);
    type.Field("colorIndex", &ZDCCastleGenericBedLever::colorIndex);
}
template struct Registered<ZDCCastleGenericBedLever>;
