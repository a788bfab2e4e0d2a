#include "game/village/workshop/ZDCVillageWigMachine.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/wearables/ZDEHat.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/Stocks.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"

constexpr float WigDomeStroke = 0.9f;

void ZDCVillageWigMachine::Start() {
    if (wigs.size() != wigsprites.size()) {
        Log::Error("Make Sure the wigs and sprites are added on the game object", this);
        wigsprites.resize(wigs.size());
    }
    if (!leftButton || !rightButton || !tickButton || !characterSocket || !dome || !wigsHolder) return;
    FindStock();
    leftButton->OnPointerDown.Add(this, &ZDCVillageWigMachine::HandleLeft);
    rightButton->OnPointerDown.Add(this, &ZDCVillageWigMachine::HandleRight);
    tickButton->OnPointerDown.Add(this, &ZDCVillageWigMachine::HandleTick);
    domeHome = Kit::Pose::Of(&dome->Place());
    Kit::RestNowAndBeforeSaves(this, &ZDCVillageWigMachine::Rest);
    SetIndex(currentIndex);
}

// ---- the stock

void ZDCVillageWigMachine::SetIndex(int index) {
    StrikeOffLostWigs();
    int count = Kit::Count(wigs);
    if (count > 0) currentIndex = index >= count ? 0 : index < 0 ? count - 1 : index;
    if (display) display->sprite = Kit::At(wigsprites, currentIndex);
}

// What has been put into the stock of a machine that was empty is in none of its lists.
void ZDCVillageWigMachine::FindStock() {
    for (const Ref<ZDEHat>& wig : wigsHolder->AllBelow<ZDEHat>(Inactive::Include))
        if (!Kit::Contains(wigs, wig)) {
            wigs.push_back(wig);
            wigsprites.push_back(wig->Owner().Below<SpriteRenderer>(Inactive::Include)->sprite);
        }
}

void ZDCVillageWigMachine::StrikeOff(int index) {
    wigs.erase(wigs.begin() + index);
    wigsprites.erase(wigsprites.begin() + index);
}

// A visitor's hat may have gone home.
void ZDCVillageWigMachine::StrikeOffLostWigs() {
    for (int i = Kit::Count(wigs) - 1; i >= 0; --i)
        if (!Kit::At(wigs, i)) StrikeOff(i);
}

bool ZDCVillageWigMachine::TakeIntoStock(ZDSocket& head) {
    Ref<ZDEHat> worn = Kit::HeldBy<ZDEHat>(&head);
    head.DiscardAll();
    if (!worn) return false;
    if (Kit::Contains(wigsprites, worn->hatStates.normal)) {
        worn->Draggable()->LeaveIfUnused();
        return false;
    }
    wigs.push_back(worn);
    wigsprites.push_back(worn->hatStates.normal);
    worn->Draggable()->StayPut();
    worn->Place().SetParent(&wigsHolder->Place());
    worn->Place().SetPosition({});
    return true;
}

// ---- the dome

void ZDCVillageWigMachine::HandleTick(Object*, Vec2) {
    SetIndex(currentIndex);
    if (!tickLock && characterSocket->Count() > 0 && !wigs.empty()) MoveDomeDown();
}

void ZDCVillageWigMachine::MoveDomeDown() {
    tickLock = Kit::TapLock(tickButton->Owner());
    isComingDown = true;
    MoveDomeTo(domeHome.position.y - WigDomeStroke, &ZDCVillageWigMachine::PlaceWig);
}

void ZDCVillageWigMachine::PlaceWig() {
    isComingDown = false;
    Ref<ZDECharacterController> doll = Kit::HeldBy<ZDECharacterController>(characterSocket);
    Ref<ZDEHat> wig = Kit::At(wigs, currentIndex);
    if (Ref<ZDSocket> head = doll && wig ? doll->socketData.hat : nullptr) {
        if (TakeIntoStock(*head)) StrikeOff(currentIndex);
        else wig = Stocks::Another(wig->Owner(), nullptr).Get<ZDEHat>();  // or four bare heads would empty the machine
        wig->Place().SetParent(nullptr);
        wig->SetActive(true);
        Kit::MoveToSocket(wig->Draggable(), head);
        SetIndex(currentIndex + 1);
    }
    MoveDomeUp();
}

void ZDCVillageWigMachine::MoveDomeUp() { MoveDomeTo(domeHome.position.y, &ZDCVillageWigMachine::EnableButton); }

void ZDCVillageWigMachine::MoveDomeTo(float y, void (ZDCVillageWigMachine::*then)()) {
    ac.Play(*this, sound);
    Tweens::Start(dome, {.to = OnlyY(y), .ease = Ease::Linear, .local = true, .then = {this, then}});
}

void ZDCVillageWigMachine::Rest() {
    if (isComingDown) PlaceWig();
    Tweens::Stop(dome);
    domeHome.Put(&dome->Place());
    ac.Stop();
    EnableButton();
}

void ZDCVillageWigMachine::Describe(TypeBuilder<ZDCVillageWigMachine>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCVillageWigMachine");
    type.Base<Component>();
    type.Field("leftButton", &ZDCVillageWigMachine::leftButton);
    type.Field("rightButton", &ZDCVillageWigMachine::rightButton);
    type.Field("tickButton", &ZDCVillageWigMachine::tickButton);
    type.Field("wigs", &ZDCVillageWigMachine::wigs);
    type.Field("wigsprites", &ZDCVillageWigMachine::wigsprites);
    type.Field("display", &ZDCVillageWigMachine::display);
    type.Field("characterSocket", &ZDCVillageWigMachine::characterSocket);
    type.Field("dome", &ZDCVillageWigMachine::dome);
    type.Field("wigsHolder", &ZDCVillageWigMachine::wigsHolder);
    type.Field("currentIndex", &ZDCVillageWigMachine::currentIndex);
    type.Field("sound", &ZDCVillageWigMachine::sound);
    type.Method("SetIndex", &ZDCVillageWigMachine::SetIndex);
    type.Method("PlaceWig", &ZDCVillageWigMachine::PlaceWig);
    type.Method("EnableButton", &ZDCVillageWigMachine::EnableButton);
}
template struct Registered<ZDCVillageWigMachine>;
