#include "game/household/food/ZDEFoodItem.h"
#include <algorithm>
#include <cmath>
#include <numbers>
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/carrying/ZDESpriteManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/spawners/ZDPoolManager.h"
#include "game/core/utilities/Rectangle.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/household/food/Eating.h"
#include "game/kit/Blend.h"
#include "game/kit/Colors.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/TapLock.h"

static constexpr Color CookedColor{0.7f, 0.5f, 0.4f, 1};
static constexpr const char* ShakeOfHead = "refuse";

void ZDEFoodItem::Wake() {
    ZDInteractive::Wake();
    if (Fill(draggableObject)) {
        draggableObject->OnDestroyEvent.Add(this, &ZDEFoodItem::HandleLeavesPlay);
        draggableObject->socketIgnoreInterogations.Add(this, &ZDEFoodItem::IsTooRawFor);
        draggableObject->bonusOrderWhenHeld = 200;
        if (destroyForever) draggableObject->startSocket = ZDDraggableObject::HasNoHome;
    }
    if (Ref<SpriteRenderer> main = MainSprite(); main && foodSprites.empty() && foodSceneObjects.empty())
        foodSprites.push_back(main->sprite);
    if (int whole = WholeState(); whole >= 0 && (currentState < 0 || currentState > whole)) currentState = whole;
    if (currentState >= 0) UpdateSprite();
    if (isCooking) EndCooking();
}

void ZDEFoodItem::OnDisabled() {
    if (isCooking && !Owner().IsActiveInHierarchy()) EndCooking();  // the routine has ended with the activity
}

// ---- the look

int ZDEFoodItem::WholeState() const {
    return (foodSceneObjects.empty() ? Kit::Count(foodSprites) : Kit::Count(foodSceneObjects)) - 1;
}

Ref<SpriteRenderer> ZDEFoodItem::MainSprite() const {
    if (!draggableObject) return Owner().Below<SpriteRenderer>(Inactive::Include);
    return draggableObject->Sprites() ? draggableObject->Sprites()->MainSprite() : nullptr;
}

void ZDEFoodItem::UpdateSprite() {
    if (int count = Kit::Count(foodSprites); count > 0) {
        Ref<Sprite> picture = Kit::At(foodSprites, Kit::Limited(count - 1 - currentState, count));
        if (Ref<SpriteRenderer> main = MainSprite()) main->sprite = picture;
        if (Ref<ZDESpriteManager> looks = Owner().Get<ZDESpriteManager>(); looks && looks->onDrag)
            looks->onDrag = picture;
    }
    for (int i = 0; i < Kit::Count(foodSceneObjects); ++i) Kit::Show(Kit::At(foodSceneObjects, i), i <= currentState);
}

void ZDEFoodItem::Tint(const Color& color) {
    if (draggableObject && draggableObject->Sprites()) draggableObject->Sprites()->TintColors(color);
}

void ZDEFoodItem::Reset(int state) {
    isCooked = false;
    if (int whole = WholeState(); whole >= 0) currentState = eatOnlyIfCooked ? whole : whole - state;
    if (draggableObject && draggableObject->Sprites()) draggableObject->Sprites()->ResetColors();
    UpdateSprite();
}

// ---- eating

void ZDEFoodItem::OnOverHoverHold(Object*, ZDHovering* hover) {
    if (!draggableObject || !Eating::IsMouth(hover)) return;
    if (!IsEdible()) return BeRefused(*hover);
    if (shrink) return Shrink();
    if (!Eating::HasWaited(draggableObject, consumeDelay) || currentState < 0) return;
    Eating::ShowCrumbsAt(*hover, eatParticleColor);
    draggableObject->NoteUse();
    ConsumeFood(false);
}

void ZDEFoodItem::OnOverHoverUp(Object*, ZDHovering* hover) {
    if (draggableObject) BeEatenUp(*hover, *draggableObject);
}

// The mouth has heard that the food left, and hears once more that it is there: some eaters answer the last bite.
void ZDEFoodItem::BeEatenUp(ZDHovering& mouth, ZDDraggableObject& whole) {
    if (mouth.hoverTag.name != Eating::AnimalMouth || !IsEdible() || ZDSharing::Instance().beforeSave) return;
    if (currentState < 0) return;
    const Ref<ZDHovering> eater = &mouth;
    const Ref<ZDDraggableObject> food = &whole;
    eater->EnterRegion(food, food, food->pointerUpPosition);
    Eating::ShowCrumbsAt(*eater, eatParticleColor);
    for (int bite = currentState; bite >= 0 && IsAlive(); --bite) ConsumeFood(bite > 0);
    if (eater && food) eater->LeaveRegion(food, food, food->pointerUpPosition);
}

// Raw food: nobody waits in vain for a bite.
void ZDEFoodItem::BeRefused(const ZDHovering& mouth) {
    if (!Eating::HasWaited(draggableObject, 0.3f)) return;
    draggableObject->SetTimeHoverSocket(-2);
    if (Ref<AudioClip> clip = Eating::RefusalSound()) Kit::PlaySound(clip);
    Ref<ZDDraggableObject> eater = mouth.Owner().Above<ZDDraggableObject>();
    if (!eater) return;
    refusing = eater->Sprites();
    TaggedRoutines::Run(*refusing, ShakeOfHead, YRefuse(refusing));  // one at a time, whatever else is refused
    ZDSharing::Instance().onBeforeSave.AddOnce(this, &ZDEFoodItem::EndRefusal);
}

Routine ZDEFoodItem::YRefuse(Ref<ZDSprites> eater) {
    struct Upright {  // however the routine ends
        Ref<ZDSprites> sprites;
        float angle;
        ~Upright() {
            if (sprites) sprites->SetLocalRotation(angle);
        }
    } const rest{eater, eater->LocalRotation()};
    constexpr float Lean = 5, Shakes = 3;
    for (float t : Kit::Blend(0.6f)) {
        eater->SetLocalRotation(rest.angle + Lean * (1 - t) * std::sin(2 * std::numbers::pi_v<float> * Shakes * t));
        co_await NextFrame();
        if (!eater) co_return;
    }
}

void ZDEFoodItem::EndRefusal() {
    if (refusing) TaggedRoutines::Stop(*refusing, ShakeOfHead);
}

void ZDEFoodItem::Shrink() {
    Ref<SpriteRenderer> main = MainSprite();
    if (!main) return;
    Vec3 way = Vec3{0.2f, 0.2f, 0.2f} - main->Place().Scale();
    float step = consumeDelay * Clock::FrameTime;
    if (way.Length() - step >= 0.00001f) return main->Place().SetScale(main->Place().Scale() + way.Normalized() * step);
    main->Place().SetScale({1, 1, 1});
    draggableObject->DestroyMe();
}

void ZDEFoodItem::ConsumeFood(bool silent) {
    currentState = std::max(currentState - 1, EatenUp);
    if (currentState < 0) {
        OnConsumed.Raise(this);
        if (IsAlive() && destroyAfterLastState) Leave(silent);
        return;
    }
    UpdateSprite();
    int count = std::max(1, foodSprites.empty() ? Kit::Count(foodSceneObjects) : Kit::Count(foodSprites));
    OnStateChanged.Raise(1 - static_cast<float>(currentState + 1) / static_cast<float>(count));
    if (!silent) PlaySound();
}

void ZDEFoodItem::Leave(bool silent) {
    if (!silent) PlaySound();
    Reset(0);
    if (draggableObject) draggableObject->LetGo();
    if (Ref<ZDSocket> socket = Kit::SocketOf(*this)) socket->Discard(draggableObject);
    if (draggableObject) draggableObject->DestroyMe();
    else if (destroyForever) Destroy(&Owner());
    else DestroyMe();
}

void ZDEFoodItem::HandleLeavesPlay(Object*) {
    StopRoutines();
    isCooking = false;
    if (respawnFull) return Reset(0);
    currentState = 0;
    UpdateSprite();
}

bool ZDEFoodItem::CheckType(CulteryType type) { return Kit::Contains(canTakeWith, type); }

Ref<Sprite> ZDEFoodItem::GetItem(bool silent) {
    if (currentState < 0 || !Active()) return nullptr;
    Ref<Sprite> bite = foodSprite;  // the last bite may change it
    ConsumeFood(silent);
    return bite;
}

Ref<AudioClip> ZDEFoodItem::GetFoodSound() {
    if (generalConsumeSound == GeneralConsumingSound::Custom && customConsumeSound) return customConsumeSound;
    return Eating::AnySoundOf(generalConsumeSound);
}

void ZDEFoodItem::PlaySound() {
    auto sounds = ZDSoundManager::Instance();
    if (!sounds) return;
    if (audioController && stopPlayingSound) audioController->Stop();
    bool isCustom = generalConsumeSound == GeneralConsumingSound::Custom && customConsumeSound;
    audioController = isCustom ? sounds->Play(customConsumeSound) : sounds->Play(generalConsumeSound);
}

// ---- cooking

void ZDEFoodItem::CookFood(bool quick, bool withParticle) {
    if (isCooked || isCooking) return;
    if (cookType == CookType::CookWithColor) {
        isCooked = true;
        if (Owner().IsActiveInHierarchy() && !quick) {
            StartRoutine(YCook(1));
        } else {
            EndCooking();
            OnCooked.Raise(this);
        }
    } else if (cookType == CookType::CookWithSprite) {
        isCooked = true;
        ConsumeFood(true);
        OnCooked.Raise(this);
    }
    if (withParticle && IsAlive()) PlayCookingParticleSystem();
}

Routine ZDEFoodItem::YCook(float duration) {
    isCooking = true;
    {
        Kit::TapLock lock(Owner());
        PlayCookingParticleSystem();
        for (float t : Kit::Blend(duration)) {
            Tint(Kit::Lerp(Kit::White, CookedColor, t));
            co_await NextFrame();
        }
    }
    EndCooking();
    OnCooked.Raise(this);
}

void ZDEFoodItem::EndCooking() {
    isCooking = false;
    Tint(CookedColor);
}

void ZDEFoodItem::PlayCookingParticleSystem() {
    auto pool = ZDPoolManager::Instance();
    if (!pool || !pool->cookParticle || !draggableObject) return;
    SceneObject& smoke = Copy(*pool->cookParticle, WorldPosition3(), {});
    Kit::NeverSave(&smoke);
    Kit::EachBelow<engine::Renderer>(&smoke, Inactive::Include, [&](engine::Renderer& renderer) {
        renderer.sortingOrder = draggableObject->SortingOrder();
    });
    if (Ref<ParticleSystem> system = smoke.Below<ParticleSystem>()) {
        Rectangle bounds = ZDUtilities::CalculateBoundsFromRenderers(Owner());
        if (system->shape == ParticleShape::Edge) system->radius = bounds.width / 2;
        smoke.Place().SetWorldPosition({bounds.Bottom(), 0});
        smoke.Place().SetParent(Place().Parent());
    }
    DestroyAfter(&smoke, 5);
}

// ---- on a plate

bool ZDEFoodItem::IsTooRawFor(ZDSocket* socket) { return !IsEdible() && Kit::IsOfType(socket, Eating::Plate); }

void ZDEFoodItem::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (!isOnlyFood || !IsEdible() || !Kit::IsOfType(socket, Eating::Plate)) return;
    StayOn(*socket);
    socket->draggableIgnoreInterogations.Add(this, &ZDEFoodItem::IsFood);
}

void ZDEFoodItem::StayOn(ZDSocket& plate) {
    if (!isOnlyFood || !IsEdible() || !draggableObject) return;
    if (Ref<Collider> pick = draggableObject->Physics()->DraggableCollider()) onPlate = pick->Lock();
    plate.OnRemovedObject.AddOnce(this, &ZDEFoodItem::HandleRemoved);
}

bool ZDEFoodItem::IsFood(ZDDraggableObject* draggable, Vec2) { return draggable->Owner().Get<ZDEFoodItem>(); }

void ZDEFoodItem::HandleRemoved(Object* sender, ZDDraggableObject* draggable) {
    auto* socket = dynamic_cast<ZDSocket*>(sender);
    if (!socket || draggable != draggableObject.Get()) return;
    socket->draggableIgnoreInterogations.Remove(this, &ZDEFoodItem::IsFood);
    socket->OnRemovedObject.Remove(this, &ZDEFoodItem::HandleRemoved);
    onPlate = {};
}

void Describe(TypeBuilder<ZDEFoodItem::CookType>& type) {
    using enum ZDEFoodItem::CookType;
    type.Name("Game", "Zandrel.Extensions.ZDEFoodItem+CookType");
    type.Choice("CookWithColor", CookWithColor);
    type.Choice("CookWithSprite", CookWithSprite);
    type.Choice("Drink", Drink);
    type.Choice("Passive", Passive);
}
template struct Registered<ZDEFoodItem::CookType>;

void ZDEFoodItem::Describe(TypeBuilder<ZDEFoodItem>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEFoodItem");
    type.Base<ZDInteractive, ZDEIFoodItem, IHasCrumbColor>();
    type.Field("foodSprite", &ZDEFoodItem::foodSprite);
    type.Field("shrink", &ZDEFoodItem::shrink);
    type.Field("eatParticleColor", &ZDEFoodItem::eatParticleColor);
    type.Field("consumeDelay", &ZDEFoodItem::consumeDelay);
    type.Field("foodSprites", &ZDEFoodItem::foodSprites);
    type.Field("foodSceneObjects", &ZDEFoodItem::foodSceneObjects);
    type.Field("currentState", &ZDEFoodItem::currentState);
    type.Field("eatOnlyIfCooked", &ZDEFoodItem::eatOnlyIfCooked);
    type.Field("canTakeWith", &ZDEFoodItem::canTakeWith);
    type.Field("cookType", &ZDEFoodItem::cookType);
    type.Field("isCooked", &ZDEFoodItem::isCooked);
    type.Field("respawnFull", &ZDEFoodItem::respawnFull);
    type.Field("isOnlyFood", &ZDEFoodItem::isOnlyFood);
    type.Field("destroyAfterLastState", &ZDEFoodItem::destroyAfterLastState);
    type.Field("generalConsumeSound", &ZDEFoodItem::generalConsumeSound);
    type.Field("customConsumeSound", &ZDEFoodItem::customConsumeSound);
    type.Field("stopPlayingSound", &ZDEFoodItem::stopPlayingSound);
    type.Field("destroyForever", &ZDEFoodItem::destroyForever);
    type.Field("isCooking", &ZDEFoodItem::isCooking);
    type.Event("OnConsumed", &ZDEFoodItem::OnConsumed);
    type.Event("OnStateChanged", &ZDEFoodItem::OnStateChanged);
    type.Event("OnCooked", &ZDEFoodItem::OnCooked);
    type.Method("ConsumeFood", &ZDEFoodItem::ConsumeFood);
    type.Method("Reset", &ZDEFoodItem::Reset);
    type.Method("UpdateSprite", &ZDEFoodItem::UpdateSprite);
    type.Method("PlaySound", &ZDEFoodItem::PlaySound);
    type.Method("CookFood", static_cast<void (ZDEFoodItem::*)(bool)>(&ZDEFoodItem::CookFood));
}
template struct Registered<ZDEFoodItem>;
