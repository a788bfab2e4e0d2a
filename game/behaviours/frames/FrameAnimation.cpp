#include "game/behaviours/frames/FrameAnimation.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "game/behaviours/frames/ZDEObjectAnimation.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

template <class Self, class Parent> void FrameAnimation<Self, Parent>::Start() {
    index = Kit::Limited(index, Kit::Count(objects));
    ActivateAt(index);
    if (playFromStart || isPlaying) PlayAnimation(true);
}

template <class Self, class Parent> void FrameAnimation<Self, Parent>::LoadedStaticData() {
    index = Kit::Limited(index, Kit::Count(objects));
    isEndDue = false;
    this->CancelCalls(&FrameAnimation::GoNext);
    ActivateAt(index);
    if (isPlaying) this->CallLater(&FrameAnimation::GoNext, frameSpeed);
}

template <class Self, class Parent> void FrameAnimation<Self, Parent>::PlayAnimation(bool doTwins) {
    StopAnimation(false);
    isPlaying = true;
    ++runs;
    OnRunBegins();
    if (playAudioAtAnimationStart) PlayVoice(index != 0);
    GoNext();
    if (doTwins) EachTwin(&FrameAnimation::PlayAnimation);
}

template <class Self, class Parent> void FrameAnimation<Self, Parent>::StopAnimation(bool doTwins) {
    isPlaying = isEndDue = false;
    this->CancelCalls(&FrameAnimation::GoNext);
    beginSoundController.Stop();
    endSoundController.Stop();
    if (doTwins) EachTwin(&FrameAnimation::StopAnimation);
}

template <class Self, class Parent> void FrameAnimation<Self, Parent>::ResetAnimation(bool doTwins) {
    ActivateAt(0);
    index = 0;
    isEndDue = false;
    if (doTwins) EachTwin(&FrameAnimation::ResetAnimation);
    onResetAnim.Raise(this);
}

template <class Self, class Parent> void FrameAnimation<Self, Parent>::ActivateAt(int frame) {
    Ref<SceneObject> shown = Kit::At(objects, frame);
    for (int i = 0; i < Kit::Count(objects); ++i)
        if (Ref<SceneObject> object = Kit::At(objects, i); object != shown || RestartsShownFrame()) Kit::Hide(object);
    Kit::Show(shown);
}

template <class Self, class Parent> bool FrameAnimation<Self, Parent>::IsAtEnd() const {
    return index == (inverse ? 0 : Kit::Count(objects) - 1);
}

template <class Self, class Parent> void FrameAnimation<Self, Parent>::GoNext() {
    if (objects.empty()) isPlaying = false;
    if (!isPlaying) return;
    if (std::exchange(isEndDue, false) && IsAtEnd()) return ReportEnd();
    index = Kit::Limited(index, Kit::Count(objects));
    ActivateAt(index);
    if (IsAtEnd()) isEndDue = true;
    else index += inverse ? -1 : 1;
    this->CallLater(&FrameAnimation::GoNext, frameSpeed);
}

template <class Self, class Parent> void FrameAnimation<Self, Parent>::ReportEnd() {
    bool wentForward = !inverse;
    int run = runs;
    if (!playAudioAtAnimationStart) PlayVoice(wentForward);
    (wentForward ? onEndAnimReached : onStartAnimReached).Raise(this);
    if (!this->IsAlive() || run != runs) return;

    index = wentForward == circularPlay ? 0 : Kit::Count(objects) - 1;
    if (!circularPlay) inverse = !inverse;
    if (!loop) isPlaying = false;
    else if (PauseAtEnds() > 0) this->CallLater(&FrameAnimation::GoNext, PauseAtEnds());
    else GoNext();
}

template <class Self, class Parent> void FrameAnimation<Self, Parent>::PlayVoice(bool ofEnd) {
    if (ofEnd) endSoundController.Play(*this, endSound, VoiceVolume());
    else beginSoundController.Play(*this, beginSound, VoiceVolume());
}

template <class Self, class Parent> Ref<ZDAudioController> FrameAnimation<Self, Parent>::BeginSoundController() {
    Ref<ZDAudioController> voice = beginSoundController.Prepare(*this, beginSound);
    beginSoundController.SetVolume(VoiceVolume());
    return voice;
}

template <class Self, class Parent> Ref<ZDAudioController> FrameAnimation<Self, Parent>::EndSoundController() {
    Ref<ZDAudioController> voice = endSoundController.Prepare(*this, endSound);
    endSoundController.SetVolume(VoiceVolume());
    return voice;
}

template <class Self, class Parent> Ref<Self> FrameAnimation<Self, Parent>::GetTwin(int number) const {
    return Kit::Has(twins, number) ? twins[static_cast<size_t>(number)].template GetTarget<Self>() : nullptr;
}

template <class Self, class Parent> void FrameAnimation<Self, Parent>::EachTwin(void (FrameAnimation::*act)(bool)) {
    for (int i = 0; i < Kit::Count(twins); ++i)
        if (Ref<Self> twin = GetTwin(i)) (twin.Get()->*act)(false);
}

template <class Self, class Parent> void FrameAnimation<Self, Parent>::DescribeFrames(TypeBuilder<Self>& type) {
    type.template Base<Parent>();
    type.Event("onEndAnimReached", &Self::onEndAnimReached);
    type.Event("onStartAnimReached", &Self::onStartAnimReached);
    type.Event("onResetAnim", &Self::onResetAnim);
    type.Field("objects", &Self::objects);
    type.Field("frameSpeed", &Self::frameSpeed);
    type.Field("loop", &Self::loop);
    type.Field("circularPlay", &Self::circularPlay);
    type.Field("playFromStart", &Self::playFromStart);
    type.Field("stopIfLooping", &Self::stopIfLooping);
    type.Field("clickSound", &Self::clickSound);
    type.Field("beginSound", &Self::beginSound);
    type.Field("endSound", &Self::endSound);
    type.Field("playAudioAtAnimationStart", &Self::playAudioAtAnimationStart);
    type.Field("persistentAudio", &Self::persistentAudio);
    type.Field("twins", &Self::twins);
    type.Field("index", &Self::index);
    type.Field("isPlaying", &Self::isPlaying);
    type.Field("inverse", &Self::inverse);
    type.Method("PlayAnimation", &Self::PlayAnimation);
    type.Method("StopAnimation", &Self::StopAnimation);
    type.Method("ResetAnimation", &Self::ResetAnimation);
    type.Method("ActivateAt", &Self::ActivateAt);
    type.Method("GoNext", &Self::GoNext);
    type.Method("LoadedStaticData", &Self::LoadedStaticData);
}

template class FrameAnimation<ZDEClickObjectAnimation, ZDInteractive>;
template class FrameAnimation<ZDEObjectAnimation, ZDBehaviour>;
