#include "game/castle/study/ZDCVelmiraSafeDoor.h"
#include <algorithm>
#include "engine/animation/AnimationName.h"
#include "engine/animation/StateMachine.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

static const ContentName<ZDCVelmiraSafeDoor> SafeIsEqual("isEqual", NameOf::MachineVariable),
    SafeIndex("index", NameOf::MachineVariable), SafeTurns("OnTrigger", NameOf::MachineEvent);

constexpr float SafeCooldownSeconds = 0.3f, SafeBlinkSeconds = 0.3f;
constexpr int SafeBlinks = 3;

void ZDCVelmiraSafeDoor::Start() { StartRoutine(YStart()); }

Routine ZDCVelmiraSafeDoor::YStart() {
    while (!rNewSafe.IsAssigned()) co_await NextFrame();
    newSafe = rNewSafe.Target()->Get<StateMachine>();
    click1->OnPointerDown.Add(this, &ZDCVelmiraSafeDoor::Click1Handle);
    click2->OnPointerDown.Add(this, &ZDCVelmiraSafeDoor::Click2Handle);
    click3->OnPointerDown.Add(this, &ZDCVelmiraSafeDoor::Click3Handle);
    Reset();  // it may have been saved in the middle of a blink
    Judge(false);
}

int ZDCVelmiraSafeDoor::currSprite(const SpriteRenderer& wheel) const {
    auto found = std::ranges::find(spriteList, wheel.sprite);
    return found == spriteList.end() ? -1 : static_cast<int>(found - spriteList.begin());
}

bool ZDCVelmiraSafeDoor::AreNotTheSame() const {
    return pos1->sprite != pos2->sprite && pos1->sprite != pos3->sprite && pos2->sprite != pos3->sprite;
}

Ref<SpriteRenderer> ZDCVelmiraSafeDoor::CheckIfSame() const {
    if (pos1->sprite == pos2->sprite && pos3->sprite != pos1->sprite) return pos3;
    if (pos2->sprite == pos3->sprite && pos1->sprite != pos3->sprite) return pos1;
    if (pos3->sprite == pos1->sprite && pos2->sprite != pos1->sprite) return pos2;
    return nullptr;
}

void ZDCVelmiraSafeDoor::Reset() {
    for (SpriteRenderer* wheel : {pos1, pos2, pos3}) Kit::Enable(wheel);
}

void ZDCVelmiraSafeDoor::Turn(SpriteRenderer& wheel) {
    if (inCooldown) return;
    inCooldown = true;
    CallLater(&ZDCVelmiraSafeDoor::ResetCooldown, SafeCooldownSeconds);
    wheel.sprite = Kit::At(spriteList, Kit::Wrapped(currSprite(wheel) + 1, Kit::Count(spriteList)));
    StopRoutines();
    Reset();
    Judge(true);
}

void ZDCVelmiraSafeDoor::Judge(bool afterTap) {
    newSafe->Set(SafeIsEqual, false);
    if (AreNotTheSame()) {
        StartRoutine(BlinkAll());
    } else if (Ref<SpriteRenderer> odd = CheckIfSame()) {
        StartRoutine(BlinkingSpriteRenderer(odd));
    } else {
        newSafe->Set(SafeIsEqual, afterTap);
        newSafe->Set(SafeIndex, currSprite(*pos1));
        newSafe->SendEvent(SafeTurns);
        newSafe->Set(SafeIsEqual, true);
    }
}

Routine ZDCVelmiraSafeDoor::BlinkAll() { return YBlink({pos1, pos2, pos3}); }

Routine ZDCVelmiraSafeDoor::BlinkingSpriteRenderer(Ref<SpriteRenderer> wheel) { return YBlink({wheel}); }

Routine ZDCVelmiraSafeDoor::YBlink(std::vector<Ref<SpriteRenderer>> wheels) {
    for (int half = 0; half < 2 * SafeBlinks; ++half) {
        for (SpriteRenderer* wheel : wheels) Kit::Enable(wheel, half % 2 == 0);
        co_await Seconds(SafeBlinkSeconds);
    }
    Reset();
}

void ZDCVelmiraSafeDoor::Describe(TypeBuilder<ZDCVelmiraSafeDoor>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCVelmiraSafeDoor");
    type.Base<ZDBehaviour>();
    type.Field("spriteList", &ZDCVelmiraSafeDoor::spriteList);
    type.Field("click1", &ZDCVelmiraSafeDoor::click1);
    type.Field("click2", &ZDCVelmiraSafeDoor::click2);
    type.Field("click3", &ZDCVelmiraSafeDoor::click3);
    type.Field("pos1", &ZDCVelmiraSafeDoor::pos1);
    type.Field("pos2", &ZDCVelmiraSafeDoor::pos2);
    type.Field("pos3", &ZDCVelmiraSafeDoor::pos3);
    type.Field("rNewSafe", &ZDCVelmiraSafeDoor::rNewSafe);
    type.Method("ResetCooldown", &ZDCVelmiraSafeDoor::ResetCooldown);
}
template struct Registered<ZDCVelmiraSafeDoor>;
