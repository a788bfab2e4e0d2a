#include "game/characters/rules/ZDECharacterOffset.h"
#include <array>
#include "engine/core/TypeBuilder.h"
#include "game/characters/wearables/Wearer.h"

void ZDECharacterOffset::Start() {
    const std::vector<ZDSocketTag>& tags = Draggable()->socketTags;
    for (int i = static_cast<int>(tags.size()) - 1; i >= 0; --i) {
        if (tags[i].socketTag.IsEqual(DefaultSocketTags::CharLeftHand)) leftIndex = i;
        if (tags[i].socketTag.IsEqual(DefaultSocketTags::CharRightHand)) rightIndex = i;
    }
}

void ZDECharacterOffset::OnOverSocketUp(Object*, ZDSocket* socket) {
    Wearer holder(socket);
    bool left = socket->socketTag.IsEqual(DefaultSocketTags::CharLeftHand);
    int index = left ? leftIndex : socket->socketTag.IsEqual(DefaultSocketTags::CharRightHand) ? rightIndex : -1;
    if (!holder.character || index < 0) return;
    std::array heights = left ? std::array{adultLeftHand, teenLeftHand, kidLeftHand, babyLeftHand}
                              : std::array{adultRightHand, teenRightHand, kidRightHand, babyRightHand};
    ZDSocketTag& tag = Draggable()->socketTags.at(index);
    tag.offset.y = heights.at(static_cast<size_t>(holder.BodyType()));
    Draggable()->SetCurrentSocketTag(&tag);  // the socket goes by a copy that was made while it hovered
}

void ZDECharacterOffset::Describe(TypeBuilder<ZDECharacterOffset>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECharacterOffset");
    type.Base<ZDInteractive>();
    type.Field("adultLeftHand", &ZDECharacterOffset::adultLeftHand);
    type.Field("adultRightHand", &ZDECharacterOffset::adultRightHand);
    type.Field("teenLeftHand", &ZDECharacterOffset::teenLeftHand);
    type.Field("teenRightHand", &ZDECharacterOffset::teenRightHand);
    type.Field("kidLeftHand", &ZDECharacterOffset::kidLeftHand);
    type.Field("kidRightHand", &ZDECharacterOffset::kidRightHand);
    type.Field("babyLeftHand", &ZDECharacterOffset::babyLeftHand);
    type.Field("babyRightHand", &ZDECharacterOffset::babyRightHand);
}
template struct Registered<ZDECharacterOffset>;
