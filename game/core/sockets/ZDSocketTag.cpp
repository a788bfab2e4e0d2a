#include "game/core/sockets/ZDSocketTag.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"

std::string ZDSocketTag::ToString() const {
    std::string text = socketTag.name;
    std::replace(text.begin(), text.end(), '\\', '-');
    return text;
}

void ZDSocketTag::Describe(TypeBuilder<ZDSocketTag>& type) {
    type.Name("Game", "Zandrel.Core.ZDSocketTag");
    type.Field("socketTag", &ZDSocketTag::socketTag);
    type.Field("offset", &ZDSocketTag::offset);
    type.Field("rotate", &ZDSocketTag::rotate);
    type.Field("flipping", &ZDSocketTag::flipping);
    type.Field("onlyDetectHover", &ZDSocketTag::onlyDetectHover);
    type.Field("enterClip", &ZDSocketTag::enterClip);
}
template struct Registered<ZDSocketTag>;

void Describe(TypeBuilder<FlipDirection>& type) {
    type.Name("Game", "Zandrel.Core.ZDSocketTag+FlipDirection");
    type.Choice("None", FlipDirection::None);
    type.Choice("FlipX", FlipDirection::FlipX);
    type.Choice("FlipY", FlipDirection::FlipY);
    type.Choice("Both", FlipDirection::Both);
}
template struct Registered<FlipDirection>;
