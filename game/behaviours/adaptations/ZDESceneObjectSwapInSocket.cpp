#include "game/behaviours/adaptations/ZDESceneObjectSwapInSocket.h"
#include "engine/core/TypeBuilder.h"
#include "game/behaviours/piles/ZDEStackable.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"

void ZDESceneObjectSwapInSocket::Wake() {
    Reset();
    ZDInteractive::Wake();
}

void ZDESceneObjectSwapInSocket::Reset() {
    Kit::Show(defaultSceneObject);
    for (const SwapModule& module : modules) Kit::Hide(module.sceneObject);
    AfterSet();
}

void ZDESceneObjectSwapInSocket::Set(ZDSocket* socket, bool isPreview) {
    bool hasVariant = false;
    for (const SwapModule& module : modules) {
        if (!socket || !module.sceneObject || !socket->HasTag(module.socketTag)) continue;
        hasVariant = true;
        Kit::Hide(defaultSceneObject);
        Kit::Show(module.sceneObject);
    }
    if (!hasVariant) Reset();
    else if (!isPreview) AfterSet();
}

void ZDESceneObjectSwapInSocket::AfterSet() {
    Ref<ZDPhysics> physics = Owner().Get<ZDPhysics>();
    Ref<ZDEStackable> pile = Owner().Get<ZDEStackable>();
    if (!physics || (pile && !pile->stack.empty())) return;  // a pile's bottom would be fitted around all its members
    physics->UpdateDragCollider();
    physics->UpdateSupportCollider();
}

void ZDESceneObjectSwapInSocket::OnOverSocketEnter(Object*, ZDSocket* socket) {
    if (preview) Set(socket, true);
}

void ZDESceneObjectSwapInSocket::OnOverSocketExit(Object*, ZDSocket*) {
    if (preview) Reset();
}

void ZDESceneObjectSwapInSocket::OnOverSocketRecieve(Object*, ZDSocket* socket) { Set(socket, false); }
void ZDESceneObjectSwapInSocket::OnRemovedFromSocket(Object*, ZDSocket*) { Reset(); }

void ZDESceneObjectSwapInSocket::SwapModule::Describe(TypeBuilder<SwapModule>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDESceneObjectSwapInSocket+SwapModule");
    type.Field("socketTag", &SwapModule::socketTag);
    type.Field("sceneObject", &SwapModule::sceneObject);
}
template struct Registered<ZDESceneObjectSwapInSocket::SwapModule>;

void ZDESceneObjectSwapInSocket::Describe(TypeBuilder<ZDESceneObjectSwapInSocket>& type) {
    using Self = ZDESceneObjectSwapInSocket;
    type.Name("Game", "Zandrel.Extensions.ZDESceneObjectSwapInSocket");
    type.Base<ZDInteractive>();
    type.Field("defaultSceneObject", &Self::defaultSceneObject);
    type.Field("preview", &Self::preview);
    type.Field("modules", &Self::modules);
    type.Method("Reset", &Self::Reset);
}
template struct Registered<ZDESceneObjectSwapInSocket>;
