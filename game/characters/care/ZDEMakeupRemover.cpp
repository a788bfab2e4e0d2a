#include "game/characters/care/ZDEMakeupRemover.h"
#include <algorithm>
#include <utility>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/care/ZDESticker.h"
#include "game/characters/face/ZDEEmotions.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Colors.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static const ContentName<ZDEMakeupRemover> FacialCream("Facial", ZDEDataHolder::Holds);

namespace {
// Not that of a baby in the doll's arms.
Ref<SceneObject> FacialOf(const ZDECharacterController& doll) {
    auto bags = doll.Owner().AllBelow<ZDEDataHolder>();
    auto facial = std::ranges::find_if(bags, [&](const Ref<ZDEDataHolder>& bag) {
        return bag->strings == FacialCream && bag->Owner().Above<ZDECharacterController>().Get() == &doll;
    });
    return facial == bags.end() ? nullptr : &(*facial)->Owner();
}
}

void ZDEMakeupRemover::Start() {
    sprites = Owner().Below<ZDSprites>(Inactive::Include);
    if (!used || !sprites) return SetEnabled(false);
    Draggable()->OnDestroyEvent.Add(this, &ZDEMakeupRemover::HandleLeavesPlay);
    ZDSharing::Instance().onBeforeSave.AddOnce(this, &ZDEMakeupRemover::EndFade);
    SensePetSocket("PetWearOutfit");
    SensePetSocket("PetWearCollar");
}

void ZDEMakeupRemover::SensePetSocket(const char* type) {
    std::vector<ZDSocketTag>& tags = Draggable()->socketTags;
    if (std::ranges::none_of(tags, [&](const ZDSocketTag& tag) { return Kit::NameContains(tag.socketTag.name, type); }))
        tags.emplace_back(SensitiveType{std::string("Pets\\") + type}, Vec2{}, 0, true);
}

void ZDEMakeupRemover::OnOverSocketHold(Object*, ZDSocket* socket) {
    const HoveringData* visit = socket->GetHoverData(Draggable());
    if (socket->Count() > 0 || wasUsed || (visit && visit->wasUsed)) return;  // a sponge wipes each face once
    if (!lingering.IsEnough(*Draggable(), *socket)) return;
    Ref<ZDECharacterController> doll = socket->Owner().Above<ZDECharacterController>();
    if (socket->socketTag == target && doll && CleanFace(*doll)) return UseUp();

    Ref<ZDEPetController> pet = socket->Owner().Above<ZDEPetController>();
    if (!Kit::NameContains(socket->socketTag.name, "petwear") || !pet) return;
    if (!pet->_dirtPatterns || !pet->_dirtPatterns->IsActive()) return;
    pet->ResetDirtPatterns();
    UseUp();
}

bool ZDEMakeupRemover::CleanFace(ZDECharacterController& doll) {
    CharacterVisualData& face = doll.visualData;
    bool cleaned = face.isMakeupChanged || face.isLipsColorChanged;
    if (std::exchange(face.isMakeupChanged, false) && face.makeupRenderer) face.makeupRenderer->color.a = 0;
    if (std::exchange(face.isLipsColorChanged, false))
        if (Ref<ZDEEmotions> emotions = doll.Owner().Below<ZDEEmotions>(); emotions && emotions->exterior)
            emotions->exterior->color = face.originalLipsColor;
    if (face.makeupRenderer)
        Kit::EachBelow<ZDESticker>(&face.makeupRenderer->Owner(), Inactive::Skip, [&](ZDESticker& sticker) {
            sticker.Draggable()->DestroyMe();
            cleaned = true;
        });

    facial = FacialOf(doll);
    if (!facial) return cleaned;
    Tweens::Start(facial, {.kind = TweenKind::FadeTo,
                           .to = 0.f,
                           .time = removeFacialDuration,
                           .ease = Ease::Linear,
                           .then = {this, &ZDEMakeupRemover::Facial_FadeOutComplete, facial}});
    return true;
}

void ZDEMakeupRemover::Facial_FadeOutComplete(SceneObject* go) {
    facial = nullptr;
    Ref<ZDDraggableObject> mask = go->Get<ZDDraggableObject>();
    if (!mask) return Destroy(go);
    Kit::SetAlpha(go, 1);  // whoever hands it out has it again, as good as new
    mask->DestroyMe();
}

void ZDEMakeupRemover::EndFade() {
    // Another wipe may have taken the fade over, and the mask may lie on the next face by now.
    Ref<SpriteRenderer> picture = facial ? facial->Below<SpriteRenderer>() : nullptr;
    if (!picture || picture->color.a == 1) return;
    Tweens::Stop(facial, TweenKind::FadeTo);
    Facial_FadeOutComplete(facial);
}

void ZDEMakeupRemover::UseUp() {
    Draggable()->NoteUse();
    Kit::PlaySound(sound);
    if (effect)
        Kit::SortEffects(&effect->Owner(), ZDDraggableObject::SortingLayerIdentifier(SpriteLayer::S_DRAGGABLE), 0);
    Kit::PlayEffect(effect);
    if (lasts) return;
    wasUsed = true;
    SetSprites(false);
}

void ZDEMakeupRemover::HandleLeavesPlay(Object*) {
    EndFade();
    wasUsed = false;
    SetSprites(true);
}

void ZDEMakeupRemover::SetSprites(bool value) {
    Kit::Enable(Draggable()->Sprites()->MainSprite(), value);
    Kit::Show(used, !value);
    Draggable()->Physics()->UpdateDragCollider();
    Draggable()->Physics()->UpdateSupportCollider();
}

void ZDEMakeupRemover::Describe(TypeBuilder<ZDEMakeupRemover>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEMakeupRemover");
    type.Base<ZDInteractive>();
    type.Field("target", &ZDEMakeupRemover::target);
    type.Field("used", &ZDEMakeupRemover::used);
    type.Field("sound", &ZDEMakeupRemover::sound);
    type.Field("effect", &ZDEMakeupRemover::effect);
    type.Field("removeFacialDuration", &ZDEMakeupRemover::removeFacialDuration);
    type.Field("lasts", &ZDEMakeupRemover::lasts);
    type.Field("wasUsed", &ZDEMakeupRemover::wasUsed);
    type.Method("SetSprites", &ZDEMakeupRemover::SetSprites);
    type.Method("Facial_FadeOutComplete", &ZDEMakeupRemover::Facial_FadeOutComplete);
}
template struct Registered<ZDEMakeupRemover>;
