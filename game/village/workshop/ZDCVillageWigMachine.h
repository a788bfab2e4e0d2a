#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/kit/Rest.h"
#include "game/kit/TapLock.h"
#include "game/kit/Voice.h"

class ZDClickableObject;
class ZDEHat;
class ZDSocket;

/// A chair under a dome. Two arrows choose a wig from the stock; the tick lowers the dome and swaps the wig for
/// whatever the seated doll has on its head, which joins the stock. These wigs are worn as hats.
class ZDCVillageWigMachine : public Component {
public:
    Ref<ZDClickableObject> leftButton, rightButton, tickButton;
    std::vector<Ref<ZDEHat>> wigs;
    std::vector<Ref<Sprite>> wigsprites;  // one for each wig
    Ref<SpriteRenderer> display;
    Ref<ZDSocket> characterSocket;
    Ref<SceneObject> dome;
    Ref<SceneObject> wigsHolder;  // inactive; a wig that the doll refuses falls from here
    int currentIndex = 0;
    Ref<AudioClip> sound;

    void SetIndex(int index);

protected:
    void Start() override;

private:
    Kit::Voice ac;
    Kit::Pose domeHome;
    Kit::TapLock tickLock;
    bool isComingDown = false;

    void HandleLeft(Object*, Vec2) { SetIndex(currentIndex - 1); }
    void HandleRight(Object*, Vec2) { SetIndex(currentIndex + 1); }
    void HandleTick(Object* sender, Vec2 position);
    void MoveDomeDown();
    void PlaceWig();
    void MoveDomeUp();
    void MoveDomeTo(float y, void (ZDCVillageWigMachine::*then)());
    void EnableButton() { tickLock = {}; }
    void FindStock();
    bool TakeIntoStock(ZDSocket& head);  // false: it was bare
    void StrikeOff(int index);
    void StrikeOffLostWigs();
    void Rest();

    static void Describe(TypeBuilder<ZDCVillageWigMachine>& type);
    friend TypeAccess;
};
