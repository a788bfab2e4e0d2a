#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "game/wizard/lions/WizardLionStatue.h"

class ZDDraggableObject;
class ZDEDataHolder;
class ZDSocket;

/// The lion that lights one more piece of its mane for each gem. With `maxGems` of one colour it opens its mouth on a
/// reward. Taking the reward uses the gems up; taking a gem back forfeits the reward.
///
/// The pieces are the data holders below it, in tree order. Each counts its step of brightness in `ints`; those with
/// "Relic" in their name do not shimmer.
class ZDCWizardLion : public WizardLionStatue {
public:
    std::vector<Ref<ZDSocket>> socketList;  // each below its string, a sprite that takes the gem's colour
    int maxGems = 0;
    Ref<SceneObject> mouth;
    Ref<SpriteRenderer> eyes;
    Ref<AudioClip> doneSound, closeMouthSound;

protected:
    void Start() override;
    std::vector<Ref<ZDSocket>> GemSockets() const override { return socketList; }
    SceneObject& Jaw() const override { return *mouth; }
    void ZDSharing_OnBeforeSave() override;

private:
    // None of these is saved: after a load the sockets receive their gems again.
    std::vector<Ref<ZDEDataHolder>> pieces;
    bool dontCheckGems = false;  // the gems are fading away
    Color gemColor{1, 1, 1, 1};  // of the last one

    void TempSocket_OnReceivedObject(Object* sender, ZDDraggableObject* gem);
    void TempSocket_OnRemovedObject(Object* sender, ZDDraggableObject* gem);
    void MouthSocket_OnRemovedObject(Object* sender, ZDDraggableObject* reward);

    bool DifferFromFirstGem() const;
    void Succeed();
    void UseGemsUp();
    void ShowEyes();
    void SetGemAlpha(float alpha);
    void PaintAllPieces(const Color& color);
    std::vector<Ref<SpriteRenderer>> PiecesOfGem(int number) const;

    Routine FadeInCOlorForStrings(Ref<SpriteRenderer> string, Color color);
    Routine ColorBGPiece(Color color);
    Routine ReColorBGPiece();
    Routine StartChangeColors();
    Routine ChangeColors();
    Routine FadeOut();

    static void Describe(TypeBuilder<ZDCWizardLion>& type);
    friend TypeAccess;
};
