#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDHovering;
class ZDSocket;

/// A ladle that exists only while a finger holds it. Its soup is served on a plate or fed to a doll, never to a pet;
/// back over the pot it is filled again.
class ZDESoupLaddle : public ZDBehaviour {
public:
    Ref<SceneObject> soupSprite;

    bool isEmpty() const { return !soupSprite; }

protected:
    void Wake() override;

private:
    Ref<ZDDraggableObject> draggable;
    Ref<ZDHovering> hovering;  // the mouth that eats
    Ref<ZDSocket> curSocket;

    void Released(Object* sender, Vec2 position);
    bool HasNothingFor(ZDSocket* socket);  // a bowl is no place for an empty ladle to pour
    void HandleHoverHold(Object* sender, ZDHovering* hover);
    void HandleSocketEnter(Object* sender, ZDSocket* socket);
    void HandleSocketExit(Object*, ZDSocket*) { curSocket = nullptr; }
    void CheckSoup();
    void EatSoup();

    static void Describe(TypeBuilder<ZDESoupLaddle>& type);
    friend TypeAccess;
};
