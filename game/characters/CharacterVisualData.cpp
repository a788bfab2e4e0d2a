#include "game/characters/CharacterVisualData.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/characters/poses/Pose.h"
#include "game/characters/wearables/ZDEHat.h"
#include "game/characters/wearables/ZDEWig.h"

void CharacterVisualData::ShowBody(Sprite* body) {
    if (bodyRenderer) {
        bodyRenderer->Owner().SetActive(true);
        if (body) bodyRenderer->sprite = body;
    }
    if (hairRenderer2) hairRenderer2->Owner().SetActive(true);
}

void CharacterVisualData::ChangeToStand() {
    ShowBody(standSprite);
    OpenEyes();
}

void CharacterVisualData::ChangeToSit() { ShowBody(sitSprite); }

void CharacterVisualData::ChangeToSleep() {
    if (bodyRenderer) bodyRenderer->Owner().SetActive(false);
    if (hairRenderer2) hairRenderer2->Owner().SetActive(false);
    CloseEyes();
}

void CharacterVisualData::ShowEyes(const SpriteRenderer* eyes) {
    for (SpriteRenderer* each : {eyesOpenRenderer, eyesCloseRenderer, eyesLaughRenderer})
        if (each) each->SetEnabled(each == eyes);
}

void CharacterVisualData::OpenEyes() {
    if (!IsLaughing()) ShowEyes(eyesOpenRenderer);
}

void CharacterVisualData::CloseEyes() {
    if (!IsLaughing()) ShowEyes(eyesCloseRenderer);
}

void CharacterVisualData::LaughingEyes(bool laughing) {
    bool closed = eyesCloseRenderer && eyesCloseRenderer->IsEnabled();
    if (eyesLaughRenderer && (laughing || !closed)) ShowEyes(laughing ? eyesLaughRenderer : eyesOpenRenderer);
}

bool CharacterVisualData::AreEyesOpen() const {
    return (eyesOpenRenderer && eyesOpenRenderer->IsEnabled()) || IsLaughing();
}

bool CharacterVisualData::IsLaughing() const { return eyesLaughRenderer && eyesLaughRenderer->IsEnabled(); }

// The second layer is switched by its renderer here and by its object in bed, so that neither undoes the other.
void CharacterVisualData::ShowHair(Sprite* hair, bool secondLayer, bool ornaments) {
    if (!hairRenderer) return;
    hairRenderer->sprite = hair;
    if (hairRenderer2) hairRenderer2->SetEnabled(secondLayer);
    const std::vector<Transform*>& children = hairRenderer->Place().Children();
    for (size_t i = 0; i < children.size(); ++i) children[i]->Owner().SetActive(ornaments);
}

void CharacterVisualData::NormalHair() { ShowHair(hairSprite); }
void CharacterVisualData::SafeHair(bool showSecondaryHair) { ShowHair(hairSafeSprite, showSecondaryHair, false); }

void CharacterVisualData::SortHead(const ZDEHat* hat, const ZDEMask*, const ZDEWig* wig) {
    HairEffect effect = hat ? hat->effect : wig ? wig->effect : HairEffect::HideNothing;
    if (Has(effect, HairEffect::HideNothing)) NormalHair();
    else SafeHair(!Has(effect, HairEffect::HideAllHair));
}

void CharacterVisualData::Describe(TypeBuilder<CharacterVisualData>& type) {
    using Self = CharacterVisualData;
    type.Name("Game", "Zandrel.Extensions.ZDECharacterController+CharacterVisualData");
    type.Field("standSprite", &Self::standSprite);
    type.Field("sitSprite", &Self::sitSprite);
    type.Field("hairSprite", &Self::hairSprite);
    type.Field("hairSafeSprite", &Self::hairSafeSprite);
    type.Field("hairRenderer", &Self::hairRenderer);
    type.Field("hairRenderer2", &Self::hairRenderer2);
    type.Field("headRenderer", &Self::headRenderer).Mark(PostitionSaveAttribute);
    type.Field("rightShoe", &Self::rightShoe).Mark(PostitionSaveAttribute);
    type.Field("leftShoe", &Self::leftShoe).Mark(PostitionSaveAttribute);
    type.Field("eyesCloseRenderer", &Self::eyesCloseRenderer);
    type.Field("eyesOpenRenderer", &Self::eyesOpenRenderer);
    type.Field("eyesLaughRenderer", &Self::eyesLaughRenderer);
    type.Field("makeupRenderer", &Self::makeupRenderer);
    type.Field("originalLipsColor", &Self::originalLipsColor);
    type.Field("originalHairColor", &Self::originalHairColor);
    type.Field("isMakeupChanged", &Self::isMakeupChanged);
    type.Field("isLipsColorChanged", &Self::isLipsColorChanged);
    type.Field("isHairColorChanged", &Self::isHairColorChanged);
    type.Field("bodyRenderer", &Self::bodyRenderer).Mark(PostitionSaveAttribute);
}
template struct Registered<CharacterVisualData>;
