#include "game/household/food/ZDEIcecreamHandler.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/food/Eating.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/household/table/ZDESilverware.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Sounds.h"

static const ContentName<ZDEIcecreamHandler> IceCreamSpoon("spoon_icecream");
static constexpr float SecondsToTurn = 0.5f;

void ZDEIcecreamHandler::Start() {
    if (!Fill(_draggable) || !FillFromCildren(_scoopHover) || !coneFoodItem || !scoopsIcecreamFoodItem ||
        !spritesIcecreamFoodItem)
        return Log::Error("[ZDEIcecreamHandler] Not setup properly. Component won't work!", this);
    scoopsIcecreamFoodItem->OnConsumed.Add(this, &ZDEIcecreamHandler::HandleConsumed);
    spritesIcecreamFoodItem->OnConsumed.Add(this, &ZDEIcecreamHandler::HandleConsumed);
    _draggable->OnOverHoverHold.Add(this, &ZDEIcecreamHandler::HandleHoverHold);
    _draggable->OnOverSocketRecieve.Add(this, &ZDEIcecreamHandler::HandleReceived);
    _draggable->OnDestroyEvent.Add(this, &ZDEIcecreamHandler::ClearCone);
    _scoopHover->OnDraggableHoldHover.Add(this, &ZDEIcecreamHandler::HandleSpoon);
    _scoopHover->draggableIgnoreInterogations.Add(this, &ZDEIcecreamHandler::HasNoUseFor);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEIcecreamHandler::UnflipSpoon);
}

ZDEFoodItem& ZDEIcecreamHandler::ActiveFood() const {
    if (scoopsIcecreamFoodItem->IsEnabled()) return *scoopsIcecreamFoodItem;
    return spritesIcecreamFoodItem->IsEnabled() ? *spritesIcecreamFoodItem : *coneFoodItem;
}

bool ZDEIcecreamHandler::IsConeWhole() const { return coneFoodItem && coneFoodItem->currentState == 1; }

void ZDEIcecreamHandler::PutOn(ZDEFoodItem& ice) {
    ice.SetActive(true);
    ice.SetEnabled(true);
    coneFoodItem->SetEnabled(false);
}

void ZDEIcecreamHandler::TakeOff(ZDEFoodItem& ice) {
    ice.SetEnabled(false);
    ice.SetActive(false);
    coneFoodItem->SetEnabled(true);
}

void ZDEIcecreamHandler::ClearCone(Object*) {
    TakeOff(*scoopsIcecreamFoodItem);
    TakeOff(*spritesIcecreamFoodItem);
}

void ZDEIcecreamHandler::HandleConsumed(Object* food) { TakeOff(dynamic_cast<ZDEFoodItem&>(*food)); }

void ZDEIcecreamHandler::HandleReceived(Object* sender, ZDSocket* socket) {
    if (Kit::IsOfType(socket, Eating::TrashCan)) ClearCone(sender);
}

void ZDEIcecreamHandler::HandleHoverHold(Object*, ZDHovering* hover) {
    ZDEFoodItem& food = ActiveFood();
    if (!Eating::IsMouth(hover) || !food.IsEnabled() || food.currentState < 0) return;
    if (!Eating::HasWaited(_draggable, food.consumeDelay)) return;
    Eating::ShowCrumbsAt(*hover, food.eatParticleColor);
    _draggable->NoteUse();
    food.ConsumeFood(false);
}

// An empty cone is eaten up by itself.
void ZDEIcecreamHandler::OnOverHoverUp(Object*, ZDHovering* hover) {
    const Ref<ZDEFoodItem> ice = &ActiveFood();
    if (ice == coneFoodItem) return;
    ice->BeEatenUp(*hover, *_draggable);
    if (coneFoodItem->IsEnabled()) coneFoodItem->BeEatenUp(*hover, *_draggable);
}

// An empty spoon is on its way to the tub behind the cone.
bool ZDEIcecreamHandler::HasNoUseFor(ZDDraggableObject* draggable, Vec2) {
    Ref<ZDESilverware> spoon = draggable->Owner().Get<ZDESilverware>();
    return !spoon || spoon->Owner().name != IceCreamSpoon || spoon->isEmpty() || spritesIcecreamFoodItem->IsEnabled() ||
           !IsConeWhole();
}

void ZDEIcecreamHandler::HandleSpoon(Object*, ZDDraggableObject* draggable, Vec2 finger) {
    if (HasNoUseFor(draggable, finger) || _scoopHover->GetHoverTime(draggable) <= scoopDelay) return;
    Ref<ZDESilverware> spoon = draggable->Owner().Get<ZDESilverware>();
    ZDEFoodItem& scoops = *scoopsIcecreamFoodItem;
    if (!scoops.IsEnabled()) {
        PutOn(scoops);
        scoops.currentState = ZDEFoodItem::EatenUp;  // until the first scoop lies on it
    }
    Ref<SceneObject> next =
        scoops.currentState < 2 ? Kit::At(scoops.foodSceneObjects, scoops.currentState + 1) : nullptr;
    if (!next) return;
    ++scoops.currentState;
    if (Ref<SpriteRenderer> scoop = next->Below<SpriteRenderer>(Inactive::Include))
        scoop->color = spoon->foodSprite->color;
    scoops.UpdateSprite();
    draggable->ResetHoverTime();
    spoon->ClearTip();
    Kit::PlaySoundAt(*this, putScoopOnCone, 0.5f);
    TaggedRoutines::Run(*this, "flip", YFlipSpoon(spoon->Owner().Below<SpriteRenderer>()));
    draggable->WaitWhenLetGo(SecondsToTurn);  // put down upside down, it would turn back to behind the cone
}

Routine ZDEIcecreamHandler::YFlipSpoon(Ref<SpriteRenderer> spoon) {
    UnflipSpoon();
    flippedSpoon = spoon;
    if (spoon) spoon->flipY = true;
    co_await Seconds(SecondsToTurn);
    UnflipSpoon();
}

void ZDEIcecreamHandler::UnflipSpoon() {
    if (Ref<SpriteRenderer> spoon = std::exchange(flippedSpoon, nullptr)) spoon->flipY = false;
}

void ZDEIcecreamHandler::FillIcecream(Color color) {
    Ref<ZDEFoodItem> swirl = spritesIcecreamFoodItem;
    if (!swirl || Kit::Count(swirl->foodSprites) < swirl->currentState || !IsConeWhole()) return;
    PutOn(*swirl);
    if (Ref<SpriteRenderer> picture = swirl->Owner().Below<SpriteRenderer>()) picture->color = color;
    swirl->eatParticleColor = color;
    swirl->currentState = 2;
    swirl->UpdateSprite();
}

void ZDEIcecreamHandler::Describe(TypeBuilder<ZDEIcecreamHandler>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEIcecreamHandler");
    type.Base<ZDInteractive>();
    type.Field("scoopDelay", &ZDEIcecreamHandler::scoopDelay);
    type.Field("putScoopOnCone", &ZDEIcecreamHandler::putScoopOnCone);
    type.Field("coneFoodItem", &ZDEIcecreamHandler::coneFoodItem);
    type.Field("scoopsIcecreamFoodItem", &ZDEIcecreamHandler::scoopsIcecreamFoodItem);
    type.Field("spritesIcecreamFoodItem", &ZDEIcecreamHandler::spritesIcecreamFoodItem);
    type.Method("FillIcecream", &ZDEIcecreamHandler::FillIcecream);
}
template struct Registered<ZDEIcecreamHandler>;
