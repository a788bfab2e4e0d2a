#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class ZDDraggableObject;
class ZDSocket;

/// What all wearables do while a finger holds them over a socket: a copy shows how they would look there,
/// and what is worn there now is hidden meanwhile.
namespace Previews {
using Renderers = std::vector<Ref<SpriteRenderer>>;

constexpr float HeldAlpha = 0.4f;  // of the thing itself, while its preview shows

/// A copy under `parent` that is nobody: no save holds it, no number finds it, no other game gets it.
ZDDraggableObject& MakeDouble(const ZDDraggableObject& item, Transform& parent);
/// Such a copy that no finger can take either, with "(Preview)" in its name.
ZDDraggableObject& Make(const ZDDraggableObject& item, Transform& parent);
bool IsPreview(const SceneObject& object);
Transform& PlaceIn(ZDSocket& socket, const ZDDraggableObject& item);  // the target it is held over, else the socket

Renderers HideOccupant(const ZDSocket& socket);
bool OccupantHasLeft(const Renderers& hidden);  // another finger took it, or its wearer dropped it
void Show(Renderers& hidden);                   // and empties the list

Renderers AllRenderers(const SceneObject& object);                                  // inactive ones too
Routine Fade(Component& owner, Renderers renderers, float alpha, float perSecond);  // each from the alpha it has
}
