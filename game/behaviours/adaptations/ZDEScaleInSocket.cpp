#include "game/behaviours/adaptations/ZDEScaleInSocket.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/kit/Holders.h"

void ZDEScaleInSocket::Start() {
    if (!Fill(draggable)) return SetEnabled(false);
    draggable->OnBeforeSocketReceieve.Add(this, &ZDEScaleInSocket::BeforeReceive);
    draggable->OnOverSocketRecieve.Add(this, &ZDEScaleInSocket::AfterReceive);
    draggable->OnRemovedFromSocket.Add(this, &ZDEScaleInSocket::Removed);
    draggable->OnDestroyEvent.Add(this, &ZDEScaleInSocket::HandleDestroyEvent);
    ScaleMe(Kit::SocketOf(*this));
}

// A draggable that is switched off gives its sprites their own size back.
void ZDEScaleInSocket::OnEnabled() { ScaleMe(Kit::SocketOf(*this)); }

void ZDEScaleInSocket::ScaleMe(ZDSocket* socket) {
    if (!draggable || !socket) return;
    for (const Module& module : modules)
        if (socket->HasTag(module.socketTag)) return ScaleSprites(module.scale);
}

void ZDEScaleInSocket::ScaleSprites(float scale) {
    if (Ref<ZDSprites> sprites = draggable->Sprites()) sprites->SetScale({scale, scale});
    draggable->Physics()->UpdateDragCollider();
}

void ZDEScaleInSocket::BeforeReceive(Object*, ZDSocket* socket) {
    if (beforeReceive) ScaleMe(socket);
}

void ZDEScaleInSocket::AfterReceive(Object*, ZDSocket* socket) {
    if (!beforeReceive) ScaleMe(socket);
}

void ZDEScaleInSocket::Removed(Object*, ZDSocket*) { ScaleSprites(1); }
void ZDEScaleInSocket::HandleDestroyEvent(Object*) { draggable->Physics()->UpdateDragCollider(); }

void ZDEScaleInSocket::Module::Describe(TypeBuilder<Module>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEScaleInSocket+Module");
    type.Field("socketTag", &Module::socketTag);
    type.Field("scale", &Module::scale);
}
template struct Registered<ZDEScaleInSocket::Module>;

void ZDEScaleInSocket::Describe(TypeBuilder<ZDEScaleInSocket>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEScaleInSocket");
    type.Base<ZDInteractive>();
    type.Field("beforeReceive", &ZDEScaleInSocket::beforeReceive);
    type.Field("modules", &ZDEScaleInSocket::modules);
}
template struct Registered<ZDEScaleInSocket>;
