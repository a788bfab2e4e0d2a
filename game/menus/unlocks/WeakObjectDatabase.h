#pragma once
#include <set>
#include <vector>
#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "game/core/Engine.h"

/// The objects of one kind that are in memory. Being listed keeps none of them alive.
template <class T> class WeakObjectDatabase {
public:
    Event<T*> ObjectAdded, ObjectRemoved;

    void Add(T* object) {
        if (object && _currentObjects.insert(object->Id()).second) ObjectAdded.Raise(object);
    }
    void Remove(T* object) {
        if (object && _currentObjects.erase(object->Id())) ObjectRemoved.Raise(object);
    }

    /// Those that still exist. The others are forgotten.
    std::vector<Ref<T>> GetObjects() {
        std::vector<Ref<T>> living;
        std::erase_if(_currentObjects, [&](int32_t id) {
            T* object = FindObjectFromInstanceId(id);
            if (object) living.emplace_back(object);
            return !object;
        });
        return living;
    }

    static T* FindObjectFromInstanceId(int32_t id) { return dynamic_cast<T*>(Object::Find(id)); }

private:
    std::set<int32_t> _currentObjects;
};
