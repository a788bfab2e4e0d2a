#include "game/saving/statics/ClickObjectAnimationSaver.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "game/serialization/field/USerializer.h"

struct ClickObjectAnimationData {
    float frameSpeed = 0;
    bool loop = false, circularPlay = false, playFromStart = false, stopIfLooping = false;
    bool playAudioAtAnimationStart = false, persistentAudio = false;
    int32_t index = 0;
    bool isPlaying = false, inverse = false;

    /// From the animation into this record, or back.
    template <class From, class To> static void CopyFields(const From& from, To& to) {
        to.frameSpeed = from.frameSpeed;
        to.loop = from.loop;
        to.circularPlay = from.circularPlay;
        to.playFromStart = from.playFromStart;
        to.stopIfLooping = from.stopIfLooping;
        to.playAudioAtAnimationStart = from.playAudioAtAnimationStart;
        to.persistentAudio = from.persistentAudio;
        to.index = from.index;
        to.isPlaying = from.isPlaying;
        to.inverse = from.inverse;
    }

    static void Describe(TypeBuilder<ClickObjectAnimationData>& type) {
        using Self = ClickObjectAnimationData;
        type.Name("Game", "Zandrel.Custom.ClickObjectAnimationSaver+ClickObjectAnimationData");
        type.Field("frameSpeed", &Self::frameSpeed);
        type.Field("loop", &Self::loop);
        type.Field("circularPlay", &Self::circularPlay);
        type.Field("playFromStart", &Self::playFromStart);
        type.Field("stopIfLooping", &Self::stopIfLooping);
        type.Field("playAudioAtAnimationStart", &Self::playAudioAtAnimationStart);
        type.Field("persistentAudio", &Self::persistentAudio);
        type.Field("index", &Self::index);
        type.Field("isPlaying", &Self::isPlaying);
        type.Field("inverse", &Self::inverse);
    }
};
template struct Registered<ClickObjectAnimationData>;

void ClickObjectAnimationSaver::Save(USerializer& serializer, SerializerOutput& output) {
    ClickObjectAnimationData data;
    ClickObjectAnimationData::CopyFields(*Owner().Get<ZDEClickObjectAnimation>(), data);
    if (!serializer.Serialize(output, data)) Log::Error("Failed to serialize ClickObjectAnimationData!", this);
}

void ClickObjectAnimationSaver::Load(USerializer& serializer, SerializerInput& input) {
    ZDEClickObjectAnimation& animation = *Owner().Get<ZDEClickObjectAnimation>();
    ClickObjectAnimationData data;
    ClickObjectAnimationData::CopyFields(animation, data);
    if (!serializer.TryDeserialize(input, data))
        return Log::Error("Failed to deserialize ClickObjectAnimationData!", this);
    ClickObjectAnimationData::CopyFields(data, animation);
    animation.LoadedStaticData();
}

void ClickObjectAnimationSaver::Describe(TypeBuilder<ClickObjectAnimationSaver>& type) {
    type.Name("Game", "Zandrel.Custom.ClickObjectAnimationSaver");
    type.Base<StaticSaverBase>();
    type.Requires<ZDEClickObjectAnimation>();
}
template struct Registered<ClickObjectAnimationSaver>;
