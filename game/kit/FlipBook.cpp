#include "game/kit/FlipBook.h"
#include <utility>
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

namespace Kit {

FlipBook::FlipBook(std::vector<Ref<SceneObject>> objects) : objects(std::move(objects)) {}

FlipBook::FlipBook(const Transform* holder) {
    if (!holder) return;
    for (Transform* child : holder->Children())
        if (!child->Owner().Get<ZDAudioController>()) objects.push_back(&child->Owner());  // voices are no pages
}

FlipBook::FlipBook(SpriteRenderer* renderer, std::vector<Ref<Sprite>> sprites)
    : renderer(renderer), sprites(std::move(sprites)) {}

int FlipBook::Count() const { return Kit::Count(objects) + Kit::Count(sprites); }

void FlipBook::Show(int page) const {
    page = Limited(page, Count());
    if (renderer && Has(sprites, page)) renderer->sprite = At(sprites, page);
    Ref<SceneObject> shown = At(objects, page);
    for (const Ref<SceneObject>& object : objects)
        if (object != shown) Hide(object);
    Kit::Show(shown);
}

void FlipBook::HideAll() const {
    if (renderer) renderer->sprite = nullptr;
    for (const Ref<SceneObject>& object : objects) Hide(object);
}

// Takes the book by value: the caller's is mostly a temporary.
static Routine YTurnPages(Component&, FlipBook book, int from, int to, float secondsEach) {
    if (book.Count() == 0) co_return;
    for (int page = from;; page += to > from ? 1 : -1) {
        book.Show(page);
        co_await Seconds(secondsEach);
        if (page == to) break;
    }
}

Routine FlipBook::Play(Component& prop, int from, int to, float secondsEach) const {
    return YTurnPages(prop, *this, Limited(from, Count()), Limited(to, Count()), secondsEach);
}
Routine FlipBook::Forward(Component& prop, float secondsEach) const { return Play(prop, 0, Count(), secondsEach); }
Routine FlipBook::Back(Component& prop, float secondsEach) const { return Play(prop, Count(), 0, secondsEach); }

}
