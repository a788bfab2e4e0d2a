#include "game/toys/media/ZDEWalkieTalkie.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

bool ZDEWalkieTalkie::IsHand(const ZDSocket& socket) const {
    return socket.HasTag(leftHand.socketTag) || socket.HasTag(rightHand.socketTag);
}

void ZDEWalkieTalkie::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (IsHand(*socket) && !socket->isRestoring) Kit::PlaySound(onSound);
    Kit::Enable(onSprite);
}

void ZDEWalkieTalkie::OnRemovedFromSocket(Object*, ZDSocket* socket) {
    Kit::Enable(onSprite, false);
    if (IsHand(*socket)) Kit::PlaySound(offSound);
    character = nullptr;
}

void ZDEWalkieTalkie::OnOverHoverEnter(Object*, ZDHovering* hover) {
    if (std::exchange(cooldown, true)) return;
    CallLater(&ZDEWalkieTalkie::Cooldown, 1);
    tempDraggable = hover;
    if (Ref<ZDECharacterController> doll = hover->Owner().Above<ZDECharacterController>()) character = doll;
    auto sounds = ZDSoundManager::Instance();
    if (!character || !sounds) return;

    bool isMale = character->gender == CharacterGender::Male;
    const std::vector<Ref<AudioClip>>& lines = isMale ? maleSounds : femaleSounds;
    Ref<AudioClip> line = Kit::At(lines, Chance().Below(0, std::min(Kit::Count(lines), 2)));
    maleSound = femaleSound = nullptr;
    if (line) (isMale ? maleSound : femaleSound) = sounds->Play(line);
}

void ZDEWalkieTalkie::Describe(TypeBuilder<ZDEWalkieTalkie>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEWalkieTalkie");
    type.Base<ZDInteractive>();
    type.Field("maleSounds", &ZDEWalkieTalkie::maleSounds);
    type.Field("femaleSounds", &ZDEWalkieTalkie::femaleSounds);
    type.Field("onSprite", &ZDEWalkieTalkie::onSprite);
    type.Field("onSound", &ZDEWalkieTalkie::onSound);
    type.Field("offSound", &ZDEWalkieTalkie::offSound);
    type.Field("leftHand", &ZDEWalkieTalkie::leftHand);
    type.Field("rightHand", &ZDEWalkieTalkie::rightHand);
    type.Method("Cooldown", &ZDEWalkieTalkie::Cooldown);
}
template struct Registered<ZDEWalkieTalkie>;
