#include <gtest/gtest.h>
#include <string>
#include "game/core/world/OrderedAction.h"

namespace {
struct Listener : Tracked {
    std::string& log;
    char name;
    OrderedAction<>* leaves = nullptr;  // once it was called
    Listener* takesAlong = nullptr;
    bool stops = false;

    Listener(std::string& log, char name) : log(log), name(name) {}
    void Hear(bool& stop) {
        log += name;
        stop = stops;
        if (takesAlong) leaves->Remove(takesAlong, &Listener::Hear);
    }
    void Note(bool value) { (log += name) += value ? '+' : '-'; }
};
}

TEST(OrderedActions, RunInOrderUntilOneStopsThem) {
    std::string log;
    OrderedAction<> action;
    Listener a(log, 'a'), b(log, 'b'), c(log, 'c'), d(log, 'd');
    action.Add(100, &a, &Listener::Hear);
    action.Add(98, &b, &Listener::Hear);
    action.Add(101, &c, &Listener::Hear);
    action.Add(100, &d, &Listener::Hear);
    action.Invoke();
    EXPECT_EQ(log, "badc");

    log.clear();
    d.stops = true;
    action.Invoke();
    EXPECT_EQ(log, "bad");

    log.clear();
    d.stops = false;
    action.Add(99, &a, &Listener::Hear);
    action.Remove(&a, &Listener::Hear);  // only the first one
    b.leaves = &action, b.takesAlong = &d;
    action.Invoke();
    EXPECT_EQ(log, "bac") << "who was removed meanwhile hears nothing";
}

TEST(OrderedActions, HandTheSameValueToEverybody) {
    std::string log;
    OrderedAction<bool> action;
    Listener a(log, 'a'), b(log, 'b'), c(log, 'c');
    action.Add(2, &a, &Listener::Note);
    action.Add(1, &b, &Listener::Note);
    action.Add(3, &c, &Listener::Note);
    action.Remove(&a, &Listener::Note);
    action.Invoke(true);
    action.Invoke(false);
    EXPECT_EQ(log, "b+c+b-c-") << "a value of true stops nobody";
}
