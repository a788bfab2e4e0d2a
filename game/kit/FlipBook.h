#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

namespace Kit {

/// Pictures of which one is shown: objects, the children of a holder, or the sprites of one renderer.
/// Made where it is needed:
///
///     Kit::FlipBook(lamp, sprites).Show(index);
///     co_await Kit::FlipBook(frames).Forward(*this, 0.1f);
///
/// An index outside the book means its first or last page; missing objects and renderers are skipped.
class FlipBook {
public:
    explicit FlipBook(std::vector<Ref<SceneObject>> objects);
    explicit FlipBook(const Transform* holder);
    FlipBook(SpriteRenderer* renderer, std::vector<Ref<Sprite>> sprites);

    int Count() const;
    void Show(int page) const;
    void HideAll() const;

    // The first page comes at once, and each stays for `secondsEach`, the last one too.
    Routine Play(Component& prop, int from, int to, float secondsEach) const;
    Routine Forward(Component& prop, float secondsEach) const;
    Routine Back(Component& prop, float secondsEach) const;

private:
    std::vector<Ref<SceneObject>> objects;
    Ref<SpriteRenderer> renderer;
    std::vector<Ref<Sprite>> sprites;
};

}
