#include "engine/animation/Animator.h"
#include <algorithm>
#include <cmath>
#include <utility>
#include "engine/animation/AnimatorFile.h"
#include "engine/content/ContentBuilder.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Send.h"
#include "engine/scene/Transform.h"

namespace engine {

namespace {
constexpr double aThousandthOfAFrame = 0.001 / 60;  // sixty sixtieths may be a little less than one
}

std::vector<Animator*> Animator::all;
BitSet Animator::moving;
int Animator::gone = 0;

void Animator::OnEnabled() {
    file = dynamic_cast<AnimatorFile*>(controller.Get());
    if (!file || file->States().empty()) return;
    index = all.size();
    all.push_back(this);
    Enter(file->Default());
}

void Animator::OnDisabled() {
    if (current < 0) return;
    current = -1;
    isNew = false;
    all[index] = nullptr;  // the list may be being walked
    moving.Set(index, false);
    ++gone;
}

void Animator::SetParameter(const std::string& name, Parameter value) {
    parameters[name] = value;
    if (current >= 0) moving.Set(index, true);
}

void Animator::Play(const std::string& state) {
    if (current < 0) {
        if (!file) Log::Warning("The animator has no clips to play \"" + state + "\" from.", this);
        return;
    }
    const int next = file->Find(state);
    if (next < 0) return Log::Warning("The animator \"" + file->name + "\" has no state \"" + state + "\".", this);
    if (next != current) Enter(next);
}

const std::string& Animator::State() const {
    static const std::string none;
    return current < 0 ? none : file->States()[static_cast<size_t>(current)].name;
}

float Animator::StateLength() const { return current < 0 ? 0 : file->States()[static_cast<size_t>(current)].length; }

float Animator::NormalizedTime() const {
    const float length = StateLength();
    if (current < 0) return 0;
    return length > 0 ? static_cast<float>(passes + time / length) : 1;
}

void Animator::Enter(int state) {
    if (!isNew) {
        from.resize(file->Fields().size());
        for (size_t i = 0; i < from.size(); ++i) from[i] = current < 0 || isFree ? Value() : Pose(i);
    }
    current = state;
    moving.Set(index, true);
    ++entry;
    time = 0;
    passes = 0;
    nextEvent = 0;
    isNew = true;
    isFree = false;
    const auto& entered = file->States()[static_cast<size_t>(state)];
    if (entered.offset.empty()) return;
    const float share = parameters[entered.offset].value;
    time = (share - std::floor(share)) * entered.length;
    while (nextEvent < entered.events.size() && entered.events[nextEvent].time < time) ++nextEvent;
}

void Animator::AdvanceAll() {
    if (std::exchange(gone, 0)) moving.CloseGaps(all, [](Animator& animator, size_t place) { animator.index = place; });
    moving.Each(SIZE_MAX,
                [](size_t i) { Log::Try([&] { all[i]->Advance(); }, all[i]); });  // an event may wake another one
}

/// One frame: on the way to it the state may change several times, but only the last one is shown.
void Animator::Advance() {
    if (current < 0) return;
    if (!TakeTransition() && !isNew) time += std::max(0.0f, speed) / 60.0;
    for (int changes = 0; changes < 100 && current >= 0; ++changes) {
        if (std::exchange(isNew, false)) {  // other things may be below the object by now
            fields = file->Fields();
            for (FieldPath& field : fields)
                field.Bind(field.object.empty() ? &Owner() : FindBelow(Owner(), field.object));
        }
        Show();
        if (!RunEvents()) continue;
        const auto& state = file->States()[static_cast<size_t>(current)];
        if (time < state.length - aThousandthOfAFrame) return;
        if (state.loop && state.length > 0) {
            time = std::max(0.0, time - state.length);
            from.assign(from.size(), {});
            ++passes;
            nextEvent = 0;
            continue;
        }
        if (state.next < 0) {
            if (state.length == 0 && isFree) moving.Set(index, false);
            return;
        }
        Enter(state.next);
    }
}

bool Animator::TakeTransition() {
    const auto& state = file->States()[static_cast<size_t>(current)];
    for (auto* list : {&file->FromAny(), &state.to})
        for (const auto& transition : *list) {
            Parameter& parameter = parameters[transition.parameter];
            if (transition.to == current || (parameter.value != 0) != transition.wanted) continue;
            if (parameter.isTrigger) parameter.value = 0;
            Enter(transition.to);
            return true;
        }
    return false;
}

Value Animator::Pose(size_t field) const {
    const auto& state = file->States()[static_cast<size_t>(current)];
    const auto& track = state.tracks[field];
    const auto now = static_cast<float>(std::min<double>(time, state.length));
    return track.empty() ? Value() : AnimatorFile::At(track, now, from[field]);
}

/// The last pose of a clip that ends is written once. Then the fields belong to whoever wants them.
void Animator::Show() {
    if (isFree) return;
    const auto& state = file->States()[static_cast<size_t>(current)];
    if (cullingMode && state.loop && !Camera::IsAnyNear(Place().World().at)) return;
    for (size_t i = 0; i < fields.size(); ++i)
        if (!state.tracks[i].empty()) fields[i].Set(Pose(i));
    isFree = !state.loop && time >= state.length - aThousandthOfAFrame;
}

bool Animator::RunEvents() {
    const int64_t mine = entry;
    const Ref<AnimatorFile> played = file;
    const auto& events = played->States()[static_cast<size_t>(current)].events;
    while (nextEvent < events.size() && time >= events[nextEvent].time - aThousandthOfAFrame) {
        const auto& event = events[nextEvent++];
        if (!fireEvents) continue;
        if (Send(Owner(), event.method, event.arguments) == 0)
            Log::Warning("Nobody answers \"" + event.method + "\" of the animator \"" + played->name + "\".", this);
        if (entry != mine || current < 0) return false;
    }
    return true;
}

void Animator::Describe(TypeBuilder<Animator>& type) {
    type.Name("Engine", "Animator");
    type.Base<Component>();
    type.Field("controller", &Animator::controller);
    type.Field("rootPosition", &Animator::rootPosition);
    type.Field("rootRotation", &Animator::rootRotation);
    type.Field("applyRootMotion", &Animator::applyRootMotion);
    type.Field("layersAffectMassCentre", &Animator::layersAffectMassCentre);
    type.Field("logWarnings", &Animator::logWarnings);
    type.Field("fireEvents", &Animator::fireEvents);
    type.Field("feetPivotActive", &Animator::feetPivotActive);
    type.Field("speed", &Animator::speed);
    type.Field("recorderStartTime", &Animator::recorderStartTime);
    type.Field("recorderStopTime", &Animator::recorderStopTime);
    type.Field("updateMode", &Animator::updateMode);
    type.Field("cullingMode", &Animator::cullingMode);
    type.Method("Play", &Animator::Play);
    type.Method("SetBool", &Animator::SetBool);
    type.Method("SetFloat", &Animator::SetFloat);
    type.Method("SetTrigger", &Animator::SetTrigger);
}

}

template struct Registered<engine::Animator>;
