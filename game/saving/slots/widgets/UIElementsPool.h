#pragma once
#include <algorithm>
#include <vector>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/UIRectangle.h"
#include "game/core/Engine.h"

/// The entries of a list on a screen, which are used again and never destroyed. An entry is free while its object is
/// inactive. The screen that has such a field registers the pool's type.
template <class T> class UIElementsPool {
public:
    Ref<UIRectangle> _elementsParent;
    Ref<T> _blueprint;          // none: the first entry that stands under the parent
    Event<T*> CreatedInstance;  // once for each entry, also for those taken over

    /// Takes over the entries that stand under the parent, and hides them.
    void Init() {
        _elementsParent->Owner().AllBelow(_pool, Inactive::Include);
        if (!_blueprint && !_pool.empty()) _blueprint = _pool.front();
        for (const Ref<T>& element : _pool) CreatedInstance.Raise(element);
        ReleaseAll();
    }

    T& GetInstance() {
        if (auto free = std::ranges::find_if_not(_pool, IsInUse); free != _pool.end()) {
            (*free)->Owner().SetActive(true);
            return **free;
        }
        SceneObject& copy = Copy(_blueprint->Owner(), &_elementsParent->Owner());
        copy.Place().SetScale({1, 1, 1});
        copy.SetActive(true);
        T& element = *_pool.emplace_back(copy.Get<T>());
        CreatedInstance.Raise(&element);
        return element;
    }

    void ReleaseInstance(T& element) { element.Owner().SetActive(false); }
    void ReleaseAll() {
        for (const Ref<T>& element : _pool) ReleaseInstance(*element);
    }

    std::vector<Ref<T>> GetActiveItems() const {
        std::vector<Ref<T>> items;
        std::ranges::copy_if(_pool, std::back_inserter(items), IsInUse);
        return items;
    }

    static void Describe(TypeBuilder<UIElementsPool>& type) {
        type.Name("Game", std::string("SaveSystem.UI.UIElementsPool[") + TypeOf<T>().cppName + "]");
        type.Field("_elementsParent", &UIElementsPool::_elementsParent);
        type.Field("_blueprint", &UIElementsPool::_blueprint);
    }

private:
    std::vector<Ref<T>> _pool;

    static bool IsInUse(const Ref<T>& element) { return element->Owner().IsActive(); }
};
