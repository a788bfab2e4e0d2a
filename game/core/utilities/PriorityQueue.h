#pragma once
#include <algorithm>
#include <functional>
#include <vector>

template <class T> struct IPriorityQueue {
    virtual ~IPriorityQueue() = default;
    virtual void Push(T item) = 0;
    virtual T Pop() = 0;  // the first in order; `T{}` when there is none
    virtual bool Contains(const T& item) const = 0;
};

/// A queue for few items whose order may change while they wait, which a heap would not notice.
template <class T, class Comparer = std::less<T>> class PriorityQueue : public IPriorityQueue<T> {
public:
    explicit PriorityQueue(Comparer comparer = {}) : _comparer(comparer) {}

    void Push(T item) override { _innerList.push_back(std::move(item)); }
    T Pop() override {
        if (_innerList.empty()) return {};
        auto first = std::min_element(_innerList.begin(), _innerList.end(), _comparer);
        T item = std::move(*first);
        _innerList.erase(first);
        return item;
    }
    bool Contains(const T& item) const override { return std::ranges::find(_innerList, item) != _innerList.end(); }
    int Count() const { return static_cast<int>(_innerList.size()); }
    void Sort() { std::sort(_innerList.begin(), _innerList.end(), _comparer); }

private:
    std::vector<T> _innerList;
    Comparer _comparer;
};
