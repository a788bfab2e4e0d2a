#include "game/fairy/glade/ZDCFairyClamPeal.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"

static const ContentName<ZDCFairyClamPeal> Pearl("PEARL", NameOf::PartOfObject);

void ZDCFairyClamPeal::Start() {
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCFairyClamPeal::ZDSharing_OnAfterLoad);
    ZDSharing_OnAfterLoad();
}

void ZDCFairyClamPeal::ZDSharing_OnAfterLoad() {
    sock = rSocket.IsAssigned() ? rSocket.Target()->Get<ZDSocket>() : nullptr;
    if (!sock) return;
    sock->draggableIgnoreInterogations.Add(this, &ZDCFairyClamPeal::Sock_IgnoreInterogations);
    sock->OnReceivedObject.AddOnce(this, &ZDCFairyClamPeal::Sock_OnContentChanged);
    sock->OnRemovedObject.AddOnce(this, &ZDCFairyClamPeal::Sock_OnContentChanged);
    ShowPearl();
}

bool ZDCFairyClamPeal::Sock_IgnoreInterogations(ZDDraggableObject* dho, Vec2) {
    return !Kit::NameContains(dho->Owner().name, Pearl);
}

void ZDCFairyClamPeal::Sock_OnContentChanged(Object*, ZDDraggableObject*) { ShowPearl(); }

void ZDCFairyClamPeal::OnPointerDown(Object*, Vec2) {
    isOpen = !isOpen;
    ShowPearl();
    if (isOpen) {
        ac3.Play(*this, sound3);
        ac1.Play(*this, sound1);
    } else {
        ac3.Stop();
        ac2.Play(*this, sound2);
    }
}

void ZDCFairyClamPeal::ShowPearl() {
    bool holdsOne = sock && sock->Count() > 0;
    Kit::Show(pearl, holdsOne);
    if (!glowEffect) return;
    if (holdsOne && isOpen) return glowEffect->Play();
    glowEffect->Stop();
    glowEffect->Clear();
}

void ZDCFairyClamPeal::Describe(TypeBuilder<ZDCFairyClamPeal>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyClamPeal");
    type.Base<ZDInteractive>();
    type.Field("isOpen", &ZDCFairyClamPeal::isOpen);
    type.Field("glowEffect", &ZDCFairyClamPeal::glowEffect);
    type.Field("rSocket", &ZDCFairyClamPeal::rSocket);
    type.Field("pearl", &ZDCFairyClamPeal::pearl);
    type.Field("sound1", &ZDCFairyClamPeal::sound1);
    type.Field("sound2", &ZDCFairyClamPeal::sound2);
    type.Field("sound3", &ZDCFairyClamPeal::sound3);
}
template struct Registered<ZDCFairyClamPeal>;
