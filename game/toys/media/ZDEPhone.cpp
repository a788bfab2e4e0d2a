#include "game/toys/media/ZDEPhone.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"

void ZDEPhone::Start() {
    picture = Owner().Below<SpriteRenderer>(Inactive::Include);
    defaultRot = picture->Place().Angles();
    isNotMuted = false;
}

// The loop runs only during a call, so that every call begins with its hello and a phone at rest costs nothing.
void ZDEPhone::Talk(bool talks) {
    isNotMuted = talks && phoneSound;
    if (isNotMuted) ac.Loop(*this, phoneSound);
    else ac.Stop();
}

void ZDEPhone::ShowModern(Sprite* sprite) {
    if (type == PhoneTypes::ModernPhone && sprite) picture->sprite = sprite;
}

void ZDEPhone::StandOldUpright() {
    if (type == PhoneTypes::OldPhone) picture->Place().SetAngles(defaultRot);
}

void ZDEPhone::Rest() {
    ShowModern(inPlace);
    StandOldUpright();
    if (type == PhoneTypes::WallmountedPhone) Place().SetScale({1, 1, 1});
}

void ZDEPhone::OnPointerDown(Object*, Vec2) { ShowModern(atMousePosition); }

void ZDEPhone::OnOverSocketHold(Object*, ZDSocket* socket) {
    if (!socket->HasTag(sock.socketTag)) return;
    constexpr float Hello = 1;  // seconds
    Draggable()->NoteWork(Hello);
    if (!isNotMuted) Talk(true);
    bool isRight = WorldPositionX() > socket->WorldPositionX();
    switch (type) {
    case PhoneTypes::WallmountedPhone: return Place().SetScale({isRight == flipIt ? -1.f : 1.f, 1, 1});
    case PhoneTypes::OldPhone: return picture->Place().SetAngles({0, 0, isRight ? -rotatePos : rotatePos});
    case PhoneTypes::ModernPhone: return picture->Place().SetScale({-1, isRight ? 1.f : -1.f, -1});
    }
}

void ZDEPhone::OnOverSocketExit(Object*, ZDSocket* socket) {
    if (!socket->HasTag(sock.socketTag)) return;
    Talk(false);
    StandOldUpright();
}

void ZDEPhone::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (socket->HasTag(phonePlaceSocket.socketTag)) Rest();
}

// A release at a socket that it only senses reports no exit, so the call ends here as well.
void ZDEPhone::OnPointerUp(Object*, Vec2) {
    Talk(false);
    Rest();
    picture->Place().SetScale({1, 1, 1});
}

void Describe(TypeBuilder<ZDEPhone::PhoneTypes>& type) {
    using enum ZDEPhone::PhoneTypes;
    type.Name("Game", "Zandrel.Extensions.ZDEPhone+PhoneTypes");
    type.Choice("ModernPhone", ModernPhone);
    type.Choice("OldPhone", OldPhone);
    type.Choice("WallmountedPhone", WallmountedPhone);
}
template struct Registered<ZDEPhone::PhoneTypes>;

void ZDEPhone::Describe(TypeBuilder<ZDEPhone>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPhone");
    type.Base<ZDInteractive>();
    type.Field("type", &ZDEPhone::type);
    type.Field("sock", &ZDEPhone::sock);
    type.Field("phoneSocket", &ZDEPhone::phoneSocket);
    type.Field("rotatePos", &ZDEPhone::rotatePos);
    type.Field("phoneSound", &ZDEPhone::phoneSound);
    type.Field("isNotMuted", &ZDEPhone::isNotMuted);
    type.Field("inPlace", &ZDEPhone::inPlace);
    type.Field("atMousePosition", &ZDEPhone::atMousePosition);
    type.Field("phonePlaceSocket", &ZDEPhone::phonePlaceSocket);
    type.Field("flipIt", &ZDEPhone::flipIt);
}
template struct Registered<ZDEPhone>;
