#include "game/household/cooking/ZDECookingFoodItem.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/cooking/ZDEStove.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Lists.h"

void ZDECookingFoodItem::Start() {
    if (currState < 0) FinishCooking();  // in older saves it may look done and be raw
    ShowProgress();
    Ref<ZDDraggableObject> draggable;
    if (!Fill(draggable)) return;
    draggable->OnDestroyEvent.Add(this, &ZDECookingFoodItem::HandleLeavesPlay);
    draggable->OnOverSocketRecieve.Add(this, &ZDECookingFoodItem::HandleReceived);
    draggable->OnRemovedFromSocket.Add(this, &ZDECookingFoodItem::HandleRemoved);
}

// The hob hears nothing of what enters or leaves a pan that already stands on it.
void ZDECookingFoodItem::HandleReceived(Object*, ZDSocket* socket) {
    Ref<ZDEStove> stove = socket->Owner().Above<ZDEStove>();
    if (stove && stove->isOn && stove->stoveCont.Get() != socket && !socket->isRestoring) StartCooking();
}

void ZDECookingFoodItem::Show(int state) {
    Kit::FlipBook(Owner().Below<SpriteRenderer>(Inactive::Include), cookingStates).Show(state);
}

// The food item shows its own first picture whenever it wakes or is reset, and that is the cooked one.
void ZDECookingFoodItem::ShowProgress() {
    if (Ref<ZDEFoodItem> food = Owner().Get<ZDEFoodItem>(); food && !food->IsEdible()) Show(currState + 1);
}

void ZDECookingFoodItem::StartCooking() {
    CancelCalls(&ZDECookingFoodItem::ChangeSprite);
    ChangeSprite();
}

void ZDECookingFoodItem::ChangeSprite() {
    currState = std::min(currState, Kit::Count(cookingStates) - 1);
    if (currState >= 0) {
        Show(currState--);
        fryingSoundAc.Loop(*this, fryingSound);
    }
    if (currState >= 0) CallLater(&ZDECookingFoodItem::ChangeSprite, 1);
    else FinishCooking();
}

void ZDECookingFoodItem::FinishCooking() {
    if (Ref<ZDEFoodItem> food = Owner().Get<ZDEFoodItem>()) food->isCooked = true;
}

void ZDECookingFoodItem::CancelCooking() {
    fryingSoundAc.Stop();
    CancelCalls(&ZDECookingFoodItem::ChangeSprite);
}

void ZDECookingFoodItem::HandleLeavesPlay(Object*) {
    CancelCooking();
    currState = Kit::Count(cookingStates) - 1;
    ShowProgress();
}

void ZDECookingFoodItem::Describe(TypeBuilder<ZDECookingFoodItem>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECookingFoodItem");
    type.Base<ZDBehaviour>();
    type.Field("fryingSound", &ZDECookingFoodItem::fryingSound);
    type.Field("currState", &ZDECookingFoodItem::currState);
    type.Field("cookingStates", &ZDECookingFoodItem::cookingStates);
    type.Method("StartCooking", &ZDECookingFoodItem::StartCooking);
    type.Method("ChangeSprite", &ZDECookingFoodItem::ChangeSprite);
    type.Method("CancelCooking", &ZDECookingFoodItem::CancelCooking);
}
template struct Registered<ZDECookingFoodItem>;
