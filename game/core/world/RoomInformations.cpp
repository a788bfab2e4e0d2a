#include "game/core/world/RoomInformations.h"
#include <algorithm>
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/content/GameName.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/world/ZDGeneralGameManager.h"

static const ContentName<BottomMenu> TitleRoom("MainMenu", GameName::Room);  // wherever there is a shelf

float RoomInformations::PartOfWidth(float x) const {
    return leftLimit == rightLimit ? 0 : std::clamp((x - leftLimit) / (rightLimit - leftLimit), 0.f, 1.f);
}

bool RoomInformations::IsTitle() const { return RoomName == TitleRoom; }

void RoomInformations::Describe(TypeBuilder<RoomInformations>& type) {
    type.Name("Game", "Zandrel.Core.ZDGeneralGameManager+RoomInformations");
    type.Field("RoomName", &RoomInformations::RoomName);
    type.Field("DisableSliderInThisRoom", &RoomInformations::DisableSliderInThisRoom);
    type.Field("leftLimit", &RoomInformations::leftLimit);
    type.Field("rightLimit", &RoomInformations::rightLimit);
    type.Field("navigator", &RoomInformations::navigator);
    type.Field("room", &RoomInformations::room);
}
template struct Registered<RoomInformations>;
