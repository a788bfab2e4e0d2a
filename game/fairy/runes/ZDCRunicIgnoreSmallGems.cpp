#include "game/fairy/runes/ZDCRunicIgnoreSmallGems.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

static const ContentName<ZDCRunicIgnoreSmallGems> WelcomeRunes("MagicRunes", NameOf::Tag);

void ZDCRunicIgnoreSmallGems::Wake() {
    if (Fill(socket)) socket->draggableIgnoreInterogations.Add(this, &ZDCRunicIgnoreSmallGems::DraggableInterrogation);
}

bool ZDCRunicIgnoreSmallGems::DraggableInterrogation(ZDDraggableObject* dho, Vec2) {
    return dho->Owner().tag != WelcomeRunes;
}

void ZDCRunicIgnoreSmallGems::Describe(TypeBuilder<ZDCRunicIgnoreSmallGems>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCRunicIgnoreSmallGems");
    type.Base<ZDBehaviour>();
    type.Field("socket", &ZDCRunicIgnoreSmallGems::socket);
}
template struct Registered<ZDCRunicIgnoreSmallGems>;
