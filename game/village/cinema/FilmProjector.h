#pragma once
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/sockets/ZDResponse.h"

class ZDDraggableObject;

/// On the socket for a reel: shows the film that the text in the reel's data holder names, once when the reel is put
/// in and again at each call of `Play`. The screen stands in the fixed part of the room.
class FilmProjector : public ZDResponse {
public:
    RSceneObject screen;  // has the `VideoPlayer`

    void Play();

protected:
    void OnReceivedObject(Object* sender, ZDDraggableObject* draggable) override;
    void OnRemovedObject(Object* sender, ZDDraggableObject* draggable) override;

private:
    Ref<VideoPlayer> Player() const;

    static void Describe(TypeBuilder<FilmProjector>& type);
    friend TypeAccess;
};
