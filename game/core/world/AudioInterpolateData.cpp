#include "game/core/world/AudioInterpolateData.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

float AudioInterpolateData::IsInRange(float value) const {
    return value < start ? value - start : value > end ? value - end : 0;
}

void AudioInterpolateData::Describe(TypeBuilder<AudioInterpolateData>& type) {
    type.Name("Game", "Zandrel.Core.AudioInterpolateData");
    type.Field("clip", &AudioInterpolateData::clip);
    type.Field("start", &AudioInterpolateData::start);
    type.Field("end", &AudioInterpolateData::end);
}
template struct Registered<AudioInterpolateData>;
