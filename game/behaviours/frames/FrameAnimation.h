#pragma once
#include <vector>
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDAudioController;

/// What `ZDEClickObjectAnimation` and `ZDEObjectAnimation` share: objects of which one is shown at a time,
/// stepped by a timer. A run turns the direction round for the next one, unless it goes in a circle. Its last
/// frame is shown for a whole step like the others; only then is the end reported.
template <class Self, class Parent> class FrameAnimation : public Parent {
public:
    ZDBehaviour::Delegate onEndAnimReached;    // a forward run has passed its last frame
    ZDBehaviour::Delegate onStartAnimReached;  // a backward run has passed frame 0
    ZDBehaviour::Delegate onResetAnim;
    std::vector<Ref<SceneObject>> objects;
    float frameSpeed = 0.1f;  // seconds between two steps
    bool loop = false;
    bool circularPlay = false;
    bool playFromStart = false;
    bool stopIfLooping = false;
    Ref<AudioClip> clickSound, beginSound, endSound;
    bool playAudioAtAnimationStart = false;  // when a run leaves that end, instead of when one arrives there
    bool persistentAudio = false;            // stored only: a new run always stops both voices
    std::vector<RComponent> twins;           // of the same class, driven along
    int index = 0;                           // the frame that the next step shows
    bool isPlaying = false;
    bool inverse = false;

    void PlayAnimation(bool doTwins);   // from `index` on, in the present direction
    void StopAnimation(bool doTwins);   // frame and direction stay
    void ResetAnimation(bool doTwins);  // to frame 0; a run goes on from there
    void ActivateAt(int frame);         // outside the list: none is shown
    void GoNext();
    Ref<Self> GetTwin(int number) const;
    void LoadedStaticData();  // after a saver has set the fields

    // None without their clip.
    Ref<ZDAudioController> BeginSoundController();
    Ref<ZDAudioController> EndSoundController();

protected:
    void Start() override;

    // Where the two classes differ.
    virtual float VoiceVolume() const { return 1; }
    virtual float PauseAtEnds() const { return 0; }  // of a loop, after the report
    virtual bool RestartsShownFrame() const { return false; }
    virtual void OnRunBegins() {}

    static void DescribeFrames(TypeBuilder<Self>& type);

private:
    Kit::Voice beginSoundController, endSoundController;
    bool isEndDue = false;  // the last frame is shown. Not saved: after a load it is shown once more.
    int runs = 0;           // tells that a listener has begun another one

    bool IsAtEnd() const;
    void ReportEnd();
    void PlayVoice(bool ofEnd);
    void EachTwin(void (FrameAnimation::*act)(bool));
};
