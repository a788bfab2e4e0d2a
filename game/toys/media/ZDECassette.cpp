#include "game/toys/media/ZDECassette.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/kit/Holders.h"
#include "game/kit/Sounds.h"
#include "game/toys/media/ZDECassettePlayerSocket.h"
#include "game/toys/media/ZDEGrandparentsCassettePlayerSprites.h"

static Ref<ZDEGrandparentsCassettePlayerSprites> LookOfPlayer(const ZDSocket& socket) {
    Ref<ZDECassettePlayerSocket> player = socket.Owner().Get<ZDECassettePlayerSocket>();
    return player ? player->Look() : nullptr;
}

// A tape that was saved in the player starts with the other picture.
void ZDECassette::Start() {
    if (!defaultSprite) defaultSprite = Owner().Below<SpriteRenderer>()->sprite;
}

void ZDECassette::ShowPicture(Sprite* sprite) {
    if (sprite) Owner().Below<SpriteRenderer>(Inactive::Include)->sprite = sprite;
}

bool ZDECassette::IsOwnPlayer(ZDSocket& socket) {
    return cassettePlayer.IsAssigned() && socket.IdentifierID() == cassettePlayer.ObjectID &&
           socket.HasTag(sock.socketTag) && socket.CanRecieve(Draggable());
}

void ZDECassette::PlayMusic() {
    Ref<ZDAudioController> voice = musicAc.Prepare(*this, music);
    if (!voice) return;
    voice->SetDistance(1);
    voice->SetMaxDistance(15);
    voice->SetRolloff(2);
    musicAc.Loop(*this, music);
}

void ZDECassette::OnPointerDown(Object*, Vec2) { musicAc.Stop(); }

void ZDECassette::OnPointerUp(Object*, Vec2) {
    if (!Kit::SocketOf(*this)) ShowPicture(defaultSprite);
}

void ZDECassette::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (!socket->HasTag(sock.socketTag)) return;
    ShowPicture(inCassettePlayer);
    PlayMusic();
}

void ZDECassette::OnOverSocketHold(Object*, ZDSocket* socket) {
    if (!IsOwnPlayer(*socket)) return;
    ShowPicture(inCassettePlayer);
    if (auto look = LookOfPlayer(*socket)) look->OpenDoor();
    if (std::exchange(cassetteOpened, true)) return;
    cassetteClosed = false;
    Kit::PlaySound(openCasetteSound);
}

void ZDECassette::OnOverSocketExit(Object*, ZDSocket* socket) {
    cassetteOpened = false;
    if (!IsOwnPlayer(*socket)) return;
    ShowPicture(defaultSprite);
    if (auto look = LookOfPlayer(*socket)) look->CloseDoor();
    cassetteClosed = !cassetteClosed;
    if (cassetteClosed) Kit::PlaySound(closeCassetteSound);
}

void ZDECassette::OnRemovedFromSocket(Object*, ZDSocket* socket) {
    if (!socket->HasTag(sock.socketTag)) return;
    musicAc.Stop();
    ShowPicture(defaultSprite);
}

void ZDECassette::Describe(TypeBuilder<ZDECassette>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECassette");
    type.Base<ZDInteractive>();
    type.Field("cassettePlayer", &ZDECassette::cassettePlayer);
    type.Field("sock", &ZDECassette::sock);
    type.Field("openCasetteSound", &ZDECassette::openCasetteSound);
    type.Field("closeCassetteSound", &ZDECassette::closeCassetteSound);
    type.Field("cassetteOpened", &ZDECassette::cassetteOpened);
    type.Field("cassetteClosed", &ZDECassette::cassetteClosed);
    type.Field("inCassettePlayer", &ZDECassette::inCassettePlayer);
    type.Field("defaultSprite", &ZDECassette::defaultSprite);
    type.Field("music", &ZDECassette::music);
}
template struct Registered<ZDECassette>;
