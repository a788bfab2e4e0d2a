#include "game/wizard/grotto/ZDCWizardWallChanger.h"
#include <utility>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"
#include "game/wizard/grotto/ZDCWizardWaterfall.h"

namespace {
constexpr Vec3 CornerShown{1.74f, 0, 0}, CornerParked{-3000, -1000, 0};
constexpr float WallSwitchTime = 0.5f;

Ref<ZDEDataHolder> DataOfButton(const ZDClickableObject* button) {
    return button ? button->Owner().Get<ZDEDataHolder>() : nullptr;
}
}

void ZDCWizardWallChanger::Start() {
    for (const Ref<ZDClickableObject>& button : clickables)
        button->OnPointerDown.Add(this, &ZDCWizardWallChanger::OnPointerDown);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardWallChanger::Rest);
    if (lastEffect == Bathroom && IsLit(Bathroom)) PlayBackground(Bathroom);
}

void ZDCWizardWallChanger::OnPointerDown(Object* sender, Vec2) {
    if (isSwitching) return;
    StartRoutine(ActivateClickables());
    Ref<ZDEDataHolder> data = DataOfButton(static_cast<ZDClickableObject*>(sender));
    if (!data || data->ints < Toilet || data->ints > Bathroom) return;
    if (!data->bools) return Select(data->ints);
    StartRoutine(TurnOff());
    SetLit(data->ints, false);
    CheckIfAllOff();
}

void ZDCWizardWallChanger::Select(int number) {
    Log::Info(std::to_string(number), this);
    lastEffect = number;
    PlayBackground(number);
    for (int each : {Toilet, Mannequin, Bathroom})
        if (each == number || IsLit(each)) SetLit(each, each == number);
    Kit::PlaySound(wallMovingOpen);
    if (std::exchange(wallIsOpen, true)) {
        StartRoutine(ChangeScene(number));
        StartRoutine(CloseCave());
        Slide(wall, wallFromPos, WallSwitchTime / 2);
        Slide(wall, wallToPos, WallSwitchTime / 2, WallSwitchTime / 2);
    } else {
        ShowOnly(number);
        Slide(wall, wallToPos, WallSwitchTime);
    }
}

void ZDCWizardWallChanger::CheckIfAllOff() {
    if (IsLit(Toilet) || IsLit(Mannequin) || IsLit(Bathroom)) return;
    Slide(wall, wallFromPos, WallSwitchTime);
    Kit::PlaySound(wallMovingClose);
    wallIsOpen = false;
    PlayBackground(0);
}

// No save holds a wall half open, or the wrong corner behind it.
void ZDCWizardWallChanger::Rest() {
    auto put = [](SceneObject& object, Vec2 place) {
        Tweens::Stop(&object);
        object.Place().SetPosition({place.x, place.y, 0});
    };
    StopRoutines();
    isSwitching = false;
    put(*wall, wallIsOpen ? wallToPos : wallFromPos);
    for (int each : {Toilet, Mannequin, Bathroom})
        if (Ref<ZDClickableObject> button = GetClickableByInt(each)) put(button->Owner(), PlaceOfButton(each));
    ShowOnly(wallIsOpen ? lastEffect : 0);
}

Ref<ZDClickableObject> ZDCWizardWallChanger::GetClickableByInt(int number) const {
    for (const Ref<ZDClickableObject>& button : clickables)
        if (Ref<ZDEDataHolder> data = DataOfButton(button); data && data->ints == number) return button;
    return nullptr;
}

bool ZDCWizardWallChanger::IsLit(int number) const { return ZDEDataHolder::FlagOf(GetClickableByInt(number)); }

void ZDCWizardWallChanger::SetLit(int number, bool isLit) {
    Ref<ZDClickableObject> button = GetClickableByInt(number);
    DataOfButton(button)->bools = isLit;
    Slide(&button->Owner(), PlaceOfButton(number), WallSwitchTime);
}

Vec2 ZDCWizardWallChanger::PlaceOfButton(int number) const {
    if (number == Toilet) return IsLit(number) ? yellowToPos : yellowFromPos;
    if (number == Mannequin) return IsLit(number) ? purpleToPos : purpleFromPos;
    return IsLit(number) ? cyanToPos : cyanFromPos;
}

void ZDCWizardWallChanger::Slide(SceneObject* object, Vec2 to, float time, float delay) {
    if (delay == 0) Tweens::Stop(object);  // nor does it go on with what was to follow
    const Vec3 place{to.x, to.y, 0};
    Tweens::Start(object, {.to = place, .time = time, .delay = delay, .ease = Ease::InOutSine, .local = true});
}

void ZDCWizardWallChanger::ShowOnly(int number) {
    toiletScene->Place().SetPosition(number == Toilet ? CornerShown : CornerParked);
    mannequinScene->Place().SetPosition(number == Mannequin ? CornerShown : CornerParked);
    bathroomScene->Place().SetPosition(number == Bathroom ? CornerShown : CornerParked);
    if (auto waterfall = bathroomScene->Get<ZDCWizardWaterfall>()) waterfall->SetRunning(number == Bathroom);
}

void ZDCWizardWallChanger::PlayBackground(int number) {
    if (number == Bathroom) showerBGToiletSoundAC.Loop(*this, showerBGSound);
    else showerBGToiletSoundAC.Stop();
    if (number == Toilet) toiletBGSoundAC.Loop(*this, toiletBGSound);
    else toiletBGSoundAC.Stop();
}

Routine ZDCWizardWallChanger::ActivateClickables() {
    isSwitching = true;
    co_await Seconds(WallSwitchTime);
    isSwitching = false;
}

Routine ZDCWizardWallChanger::ChangeScene(int number) {
    co_await Seconds(0.23f);  // the wall is shut by then
    ShowOnly(number);
}

Routine ZDCWizardWallChanger::TurnOff() { co_await ChangeScene(0); }

Routine ZDCWizardWallChanger::CloseCave() {
    co_await Seconds(WallSwitchTime / 2);
    Kit::PlaySound(wallMovingClose);
}

void ZDCWizardWallChanger::Describe(TypeBuilder<ZDCWizardWallChanger>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardWallChanger");
    type.Base<ZDBehaviour>();
    type.Field("clickables", &ZDCWizardWallChanger::clickables);
    type.Field("wall", &ZDCWizardWallChanger::wall);
    type.Field("wallIsOpen", &ZDCWizardWallChanger::wallIsOpen);
    type.Field("yellowFromPos", &ZDCWizardWallChanger::yellowFromPos);
    type.Field("yellowToPos", &ZDCWizardWallChanger::yellowToPos);
    type.Field("purpleFromPos", &ZDCWizardWallChanger::purpleFromPos);
    type.Field("purpleToPos", &ZDCWizardWallChanger::purpleToPos);
    type.Field("cyanFromPos", &ZDCWizardWallChanger::cyanFromPos);
    type.Field("cyanToPos", &ZDCWizardWallChanger::cyanToPos);
    type.Field("wallFromPos", &ZDCWizardWallChanger::wallFromPos);
    type.Field("wallToPos", &ZDCWizardWallChanger::wallToPos);
    type.Field("toiletScene", &ZDCWizardWallChanger::toiletScene);
    type.Field("mannequinScene", &ZDCWizardWallChanger::mannequinScene);
    type.Field("bathroomScene", &ZDCWizardWallChanger::bathroomScene);
    type.Field("wallMovingOpen", &ZDCWizardWallChanger::wallMovingOpen);
    type.Field("wallMovingClose", &ZDCWizardWallChanger::wallMovingClose);
    type.Field("showerBGSound", &ZDCWizardWallChanger::showerBGSound);
    type.Field("toiletBGSound", &ZDCWizardWallChanger::toiletBGSound);
    type.Field("lastEffect", &ZDCWizardWallChanger::lastEffect);
}
template struct Registered<ZDCWizardWallChanger>;
