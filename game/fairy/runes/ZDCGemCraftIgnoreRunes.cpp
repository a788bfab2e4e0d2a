#include "game/fairy/runes/ZDCGemCraftIgnoreRunes.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

static const ContentName<ZDCGemCraftIgnoreRunes> IgnoredRunes("MagicRunes", NameOf::Tag);

void ZDCGemCraftIgnoreRunes::Wake() {
    if (Fill(socket)) socket->draggableIgnoreInterogations.Add(this, &ZDCGemCraftIgnoreRunes::DraggableInterrogation);
}

bool ZDCGemCraftIgnoreRunes::DraggableInterrogation(ZDDraggableObject* dho, Vec2) {
    return dho->Owner().tag == IgnoredRunes;
}

void ZDCGemCraftIgnoreRunes::Describe(TypeBuilder<ZDCGemCraftIgnoreRunes>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCGemCraftIgnoreRunes");
    type.Base<ZDBehaviour>();
    type.Field("socket", &ZDCGemCraftIgnoreRunes::socket);
}
template struct Registered<ZDCGemCraftIgnoreRunes>;
