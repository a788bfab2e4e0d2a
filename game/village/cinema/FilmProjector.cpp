#include "game/village/cinema/FilmProjector.h"
#include "engine/core/TypeBuilder.h"
#include "engine/film/VideoPlayer.h"
#include "engine/scene/SceneObject.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"

Ref<VideoPlayer> FilmProjector::Player() const {
    return screen.IsAssigned() ? screen.Target()->Get<VideoPlayer>() : nullptr;
}

void FilmProjector::Play() {
    Ref<VideoPlayer> player = Player();
    Ref<ZDEDataHolder> reel = Kit::HeldBy<ZDEDataHolder>(Owner().Get<ZDSocket>());
    if (!player || !reel || player->IsBusy()) return;
    player->url = reel->strings;
    player->Play();
}

void FilmProjector::OnReceivedObject(Object*, ZDDraggableObject*) {
    if (!Owner().Get<ZDSocket>()->isRestoring) Play();
}

void FilmProjector::OnRemovedObject(Object*, ZDDraggableObject*) {
    if (Ref<VideoPlayer> player = Player()) player->Stop();
}

void FilmProjector::Describe(TypeBuilder<FilmProjector>& type) {
    type.Name("Game", "FilmProjector");
    type.Base<ZDResponse>();
    type.Field("screen", &FilmProjector::screen);
    type.Method("Play", &FilmProjector::Play);
}
template struct Registered<FilmProjector>;
