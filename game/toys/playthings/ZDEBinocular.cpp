#include "game/toys/playthings/ZDEBinocular.h"
#include "engine/animation/AnimationName.h"
#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"

static Ref<Animator> EyeAnimator(ZDEBinocular& glass) {
    return glass.enableThis ? glass.enableThis->Owner().Get<Animator>() : nullptr;
}
static const AnimatorName<ZDEBinocular> EyesBlink("Blinking", EyeAnimator);

void ZDEBinocular::ShowLook(Look look) {
    auto show = [](Transform* part, bool shown) {
        if (part) part->Owner().SetActive(shown);
    };
    show(inhand, look == Look::InHand);
    show(lying, look != Look::InHand);
    show(disableThis, look == Look::Lying);
    show(enableThis, look == Look::OnFace);
    CancelCalls(&ZDEBinocular::Blinking);
    if (look == Look::OnFace) CallLater(&ZDEBinocular::Blinking, 4);
}

void ZDEBinocular::OnPointerDown(Object*, Vec2) { ShowLook(Look::Lying); }
void ZDEBinocular::OnRemovedFromSocket(Object*, ZDSocket*) { ShowLook(Look::Lying); }

void ZDEBinocular::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (socket->HasTag(inGlassSocket.socketTag)) ShowLook(Look::OnFace);
    else if (socket->HasTag(inHandLeftSocket.socketTag) || socket->HasTag(inHandRightSocket.socketTag))
        ShowLook(Look::InHand);
}

void ZDEBinocular::Blinking() {
    if (!enableThis || !enableThis->Owner().IsActive()) return;
    if (enableThis->Owner().IsActiveInHierarchy()) Kit::PlayState(enableThis->Owner().Get<Animator>(), EyesBlink);
    CallLater(&ZDEBinocular::Blinking, 5);
}

void ZDEBinocular::Describe(TypeBuilder<ZDEBinocular>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBinocular");
    type.Base<ZDInteractive>();
    type.Field("inGlassSocket", &ZDEBinocular::inGlassSocket);
    type.Field("inHandLeftSocket", &ZDEBinocular::inHandLeftSocket);
    type.Field("inHandRightSocket", &ZDEBinocular::inHandRightSocket);
    type.Field("disableThis", &ZDEBinocular::disableThis);
    type.Field("enableThis", &ZDEBinocular::enableThis);
    type.Field("lying", &ZDEBinocular::lying);
    type.Field("inhand", &ZDEBinocular::inhand);
    type.Method("Blinking", &ZDEBinocular::Blinking);
}
template struct Registered<ZDEBinocular>;
