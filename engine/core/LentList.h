#pragma once
#include <utility>
#include <vector>

namespace engine {

/// A list for the length of a call, whose memory is used again by the next one: what runs in every frame of
/// a drag allocates nothing once warm. Unlike a static list it is safe when foreign handlers come back in here.
template <class T> class LentList {
public:
    LentList() {
        if (resting.empty()) return;
        list = std::move(resting.back());
        resting.pop_back();
    }
    ~LentList() {
        list.clear();
        resting.push_back(std::move(list));
    }
    LentList(const LentList&) = delete;
    LentList& operator=(const LentList&) = delete;

    std::vector<T>& operator*() { return list; }
    std::vector<T>* operator->() { return &list; }

private:
    std::vector<T> list;
    static inline std::vector<std::vector<T>> resting;
};

}
