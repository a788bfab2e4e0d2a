#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Color.h"
#include "game/core/Engine.h"

class ZDEHat;
class ZDEMask;
class ZDEWig;

/// The pictures that a doll or a mannequin is made of, and which of them show. Any renderer may be missing.
struct CharacterVisualData {
    Ref<Sprite> standSprite, sitSprite;  // of the body; the pose data fills them
    Ref<Sprite> hairSprite;
    Ref<Sprite> hairSafeSprite;  // cut short enough to fit under a hat
    Ref<SpriteRenderer> hairRenderer;
    Ref<SpriteRenderer> hairRenderer2;  // what hangs behind the head
    Ref<SpriteRenderer> headRenderer;
    Ref<SpriteRenderer> rightShoe, leftShoe;  // lent by the worn shoes while the pose data places them
    Ref<SpriteRenderer> eyesCloseRenderer, eyesOpenRenderer, eyesLaughRenderer;
    Ref<SpriteRenderer> makeupRenderer;
    Color originalLipsColor{1, 0, 0, 1};
    Color originalHairColor{0, 1, 1, 1};
    bool isMakeupChanged = false, isLipsColorChanged = false, isHairColorChanged = false;
    Ref<SpriteRenderer> bodyRenderer;

    void ChangeToStand();
    void ChangeToSit();
    void ChangeToSleep();  // only the head shows: the bed draws the rest

    // Laughing eyes neither open nor close until `LaughingEyes(false)` ends them.
    void OpenEyes();
    void CloseEyes();
    void LaughingEyes(bool laughing);
    bool AreEyesOpen() const;
    bool IsLaughing() const;

    void NormalHair();
    void SafeHair(bool showSecondaryHair);
    void SortHead(const ZDEHat* hat, const ZDEMask* mask, const ZDEWig* wig);  // picks the hair for what is worn

    static void Describe(TypeBuilder<CharacterVisualData>& type);

private:
    void ShowBody(Sprite* body);
    void ShowEyes(const SpriteRenderer* eyes);
    void ShowHair(Sprite* hair, bool secondLayer = true, bool ornaments = true);
};
