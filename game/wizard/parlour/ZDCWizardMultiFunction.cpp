#include "game/wizard/parlour/ZDCWizardMultiFunction.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/content/GameName.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/world/RoomInformations.h"
#include "game/kit/Children.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"
#include "game/wizard/parlour/ZDCWizardStereo.h"
#include "game/wizard/parlour/ZDCWizardTV.h"

static const ContentName<ZDCWizardMultiFunction> ParlourRoom("LivingRoom", GameName::Room),
    ParlourKitchen("KitchenRoom", GameName::Room);

namespace {
struct PanelHeights {
    float stretch, top, touch, device, tray;
};
constexpr PanelHeights HeightsWhen(bool up) {
    return up ? PanelHeights{1.45f, 0.236f, 0.236f, 3.4f, 7.3f} : PanelHeights{1, -0.023f, 0, 0, 4.9f};
}

ZDEDataHolder& StateOf(const ZDClickableObject& button) { return *button.Owner().Get<ZDEDataHolder>(); }

void PutAtHeight(SceneObject* part, float y) {
    if (!part) return;
    Tweens::Stop(part);
    part->Place().SetPosition({part->Place().Position().x, y, 0});
}

// What rises waits until the others have sunk.
void RaiseOrLower(SceneObject* part, float y, bool up) {
    Tweens::Start(part, {.to = OnlyY(y), .time = 0.5f, .delay = up ? 0.5f : 0, .ease = Ease::Linear, .local = true});
}
}

void ZDCWizardMultiFunction::Start() {
    if (!IsWhole())
        return Kit::ReportSetUp(
            "Every button of the panel needs a box collider, two children and a data holder that names a device", this);
    for (const Ref<ZDClickableObject>& button : buttons)
        button->OnPointerDown.Add(this, &ZDCWizardMultiFunction::HandlePointerDown);
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDCWizardMultiFunction::HandleRoomChanged);
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCWizardMultiFunction::Connect);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCWizardMultiFunction::Rest);
    Connect();
}

bool ZDCWizardMultiFunction::IsWhole() const {
    if (!devices || buttons.empty()) return false;
    for (const Ref<ZDClickableObject>& button : buttons) {
        if (!button || button->NumOfChilds() < 2) return false;
        if (!button->Owner().Get<BoxCollider>() || !button->Owner().Get<ZDEDataHolder>()) return false;
        if (!Kit::ChildAt(devices->Owner(), StateOf(*button).ints)) return false;
    }
    return true;
}

// A load may have replaced the kitchen's objects.
void ZDCWizardMultiFunction::Connect() {
    Ref<SceneObject> call = kitchenClickable.Target();
    if (auto clickable = call ? call->Get<ZDClickableObject>() : nullptr)
        clickable->OnPointerDown.AddOnce(this, &ZDCWizardMultiFunction::HandleKitchenPointerDown);
    Rest();
}

void ZDCWizardMultiFunction::Rest() {
    Kit::StopShow(*this);
    ClickAnimationEnded();
    for (const Ref<ZDClickableObject>& button : buttons) {
        const ZDEDataHolder& state = StateOf(*button);
        PanelHeights heights = HeightsWhen(state.bools);
        Ref<SceneObject> top = Kit::ChildAt(button->Owner(), 1);
        Kit::ChildAt(button->Owner(), 0)->Place().SetScale({1, heights.stretch, 1});
        top->Place().SetScale({1, 1, 1});
        PutAtHeight(top, heights.top);
        button->Owner().Get<BoxCollider>()->SetOffset({0, heights.touch});
        PutAtHeight(Kit::ChildAt(devices->Owner(), state.ints), heights.device);
        if (state.ints != 0) continue;
        PutAtHeight(kitchenTray.Target(), heights.tray);
        ShowKitchenButton(state.bools);
    }
}

void ZDCWizardMultiFunction::HandlePointerDown(Object* sender, Vec2) {
    if (lastSender) return;
    lastSender = dynamic_cast<ZDClickableObject*>(sender);
    for (const Ref<ZDClickableObject>& button : buttons) locks.emplace_back(button->Owner());
    StartRoutine(Clicked(lastSender));
}

void ZDCWizardMultiFunction::HandleKitchenPointerDown(Object*, Vec2 position) {
    HandlePointerDown(buttons.front().Get(), position);
    if (Ref<SceneObject> call = kitchenClickable.Target()) locks.emplace_back(*call);
}

Routine ZDCWizardMultiFunction::Clicked(Ref<ZDClickableObject> sender) {
    co_await EndOfFrame();
    for (const Ref<ZDClickableObject>& button : buttons) {
        Kit::PlaySoundAt(*this, mushroomTapSound);
        if (button == sender)
            Tweens::Start(Kit::ChildAt(button->Owner(), 1),
                          {.kind = TweenKind::PunchScale, .to = Vec3{1.2f, 1.2f, 1.2f}});
        bool& up = StateOf(*button).bools;
        up = button == sender && !up;
        ClickAnimation(*button, up);
    }
    DeviceAnimation();
}

void ZDCWizardMultiFunction::ClickAnimation(ZDClickableObject& button, bool goUp) {
    PanelHeights heights = HeightsWhen(goUp);
    Tweens::Start(Kit::ChildAt(button.Owner(), 0),
                  {.kind = TweenKind::ScaleTo, .to = OnlyY(heights.stretch), .ease = Ease::Linear});
    Tweens::Start(Kit::ChildAt(button.Owner(), 1), {.to = OnlyY(heights.top),
                                                    .ease = Ease::Linear,
                                                    .local = true,
                                                    .then = {this, &ZDCWizardMultiFunction::ClickAnimationEnded}});
    button.Owner().Get<BoxCollider>()->SetOffset({0, heights.touch});
}

void ZDCWizardMultiFunction::ClickAnimationEnded() {
    locks.clear();
    lastSender = nullptr;
}

void ZDCWizardMultiFunction::DeviceAnimation() {
    for (const Ref<ZDClickableObject>& button : buttons) {
        const ZDEDataHolder& state = StateOf(*button);
        bool up = state.bools;
        if (Ref<SceneObject> tray = kitchenTray.Target(); tray && state.ints == 0) {
            ShowKitchenButton(up);
            if (up) CallLater(&ZDCWizardMultiFunction::PlayKitchenUp, 0.5f);
            else if (!kitchenDownAc.IsPlaying()) kitchenDownAc.Play(tray->Place(), trunkGoesDownSound);
            RaiseOrLower(tray, HeightsWhen(up).tray, up);
        }
        if (up) CallLater(&ZDCWizardMultiFunction::PlayUp, 0.5f);
        else if (!downAc.IsPlaying() && !upAc.IsPlaying()) downAc.Play(*this, trunkGoesDownSound);
        Ref<SceneObject> device = Kit::ChildAt(devices->Owner(), state.ints);
        RaiseOrLower(device, HeightsWhen(up).device, up);
        ManageDevice(*device, up);
    }
}

void ZDCWizardMultiFunction::ManageDevice(SceneObject& device, bool turnOn) {
    if (auto tv = device.Get<ZDCWizardTV>()) turnOn ? tv->Play() : tv->Stop();
    else if (auto stereo = device.Get<ZDCWizardStereo>()) turnOn ? stereo->Play() : stereo->Stop();
}

void ZDCWizardMultiFunction::PlayUp() { upAc.Play(*this, trunkGoesUpSound); }

void ZDCWizardMultiFunction::PlayKitchenUp() {
    if (Ref<SceneObject> tray = kitchenTray.Target()) kitchenUpAc.Play(tray->Place(), trunkGoesUpSound);
}

void ZDCWizardMultiFunction::ShowKitchenButton(bool up) {
    Ref<SceneObject> call = kitchenClickable.Target();
    if (!call) return;
    Kit::Enable(call->Get<SpriteRenderer>(), up);
    if (Ref<SceneObject> down = Kit::ChildAt(*call, 0)) Kit::Enable(down->Get<SpriteRenderer>(), !up);
}

void ZDCWizardMultiFunction::HandleRoomChanged(RoomInformations*) {
    RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    Ref<SceneObject> tray = kitchenTray.Target();
    if (!room || !tray) return;
    Ref<ZDSocket> kitchenEnd = tray->Below<ZDSocket>(),
                  livingEnd = Kit::ChildAt(devices->Owner(), 0)->Below<ZDSocket>();
    if (!kitchenEnd || !livingEnd) return;
    auto send = [](ZDSocket* from, ZDSocket* to) {
        if (Ref<ZDDraggableObject> load = from->FirstChild()) Kit::MoveToSocket(load, to);
    };
    if (room->RoomName == ParlourRoom) send(kitchenEnd, livingEnd);
    else if (room->RoomName == ParlourKitchen) send(livingEnd, kitchenEnd);
}

void ZDCWizardMultiFunction::Describe(TypeBuilder<ZDCWizardMultiFunction>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardMultiFunction");
    type.Base<ZDBehaviour>();
    type.Field("buttons", &ZDCWizardMultiFunction::buttons);
    type.Field("devices", &ZDCWizardMultiFunction::devices);
    type.Field("kitchenClickable", &ZDCWizardMultiFunction::kitchenClickable);
    type.Field("kitchenTray", &ZDCWizardMultiFunction::kitchenTray);
    type.Field("mushroomTapSound", &ZDCWizardMultiFunction::mushroomTapSound);
    type.Field("trunkGoesUpSound", &ZDCWizardMultiFunction::trunkGoesUpSound);
    type.Field("trunkGoesDownSound", &ZDCWizardMultiFunction::trunkGoesDownSound);
    type.Method("ClickAnimationEnded", &ZDCWizardMultiFunction::ClickAnimationEnded);
    type.Method("PlayUp", &ZDCWizardMultiFunction::PlayUp);
    type.Method("PlayKitchenUp", &ZDCWizardMultiFunction::PlayKitchenUp);
}
template struct Registered<ZDCWizardMultiFunction>;
