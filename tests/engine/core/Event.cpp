#include "engine/core/Event.h"
#include <gtest/gtest.h>
#include "engine/core/Question.h"

using namespace engine;

namespace {
struct Ear : Tracked {
    std::string& heard;
    char name;
    Event<int>* event = nullptr;
    std::unique_ptr<Ear> victim;

    Ear(std::string& heard, char name) : heard(heard), name(name) {}
    void Hear(int) { heard += name; }
    void Throw(int) {
        heard += name;
        throw std::runtime_error(std::string(1, name));
    }
    void LeaveWithNext(int) {
        heard += name;
        event->Remove(this, &Ear::LeaveWithNext);
        event->Remove(victim.get(), &Ear::Hear);
    }
    void KillNext(int) {
        heard += name;
        victim.reset();
    }
    void KillEvent(int) {
        heard += name;
        delete event;
    }
    bool Yes(int) {
        heard += name;
        return true;
    }
    bool No(int) {
        heard += name;
        return false;
    }
};
}

TEST(Event, KeepsOrderAndDoubles) {
    std::string heard;
    Event<int> event;
    Ear a(heard, 'a'), b(heard, 'b');
    event.Add(&a, &Ear::Hear);
    event.Add(&b, &Ear::Hear);
    event.Add(&a, &Ear::Hear);
    event.AddOnce(&a, &Ear::Hear);
    event.Raise(1);
    event.Remove(&a, &Ear::Hear);   // the last one
    event.Remove(&b, &Ear::Throw);  // was never in
    heard += ' ';
    event.Raise(1);
    EXPECT_EQ(heard, "aba ab");
}

TEST(Event, RaiseWalksTheListAsItWas) {
    std::string heard;
    Event<int> event;
    Ear a(heard, 'a');
    a.event = &event;
    a.victim = std::make_unique<Ear>(heard, 'b');
    event.Add(&a, &Ear::LeaveWithNext);
    event.Add(a.victim.get(), &Ear::Hear);
    event.Raise(1);
    event.Raise(1);
    EXPECT_EQ(heard, "ab");  // removed ones are still called, once
    EXPECT_FALSE(event.HasListeners());
}

TEST(Event, DeadListenersAreOut) {
    std::string heard;
    Event<int> event;
    Ear a(heard, 'a');
    a.victim = std::make_unique<Ear>(heard, 'b');
    event.Add(&a, &Ear::KillNext);
    event.Add(a.victim.get(), &Ear::Hear);
    event.Raise(1);
    EXPECT_EQ(heard, "a");
    event.Remove(&a, &Ear::KillNext);
    EXPECT_FALSE(event.HasListeners());
}

TEST(Event, GoesOnWhenTheSenderDies) {
    std::string heard;
    auto* event = new Event<int>;
    Ear a(heard, 'a'), b(heard, 'b');
    a.event = event;
    event->Add(&a, &Ear::KillEvent);
    event->Add(&b, &Ear::Hear);
    event->Raise(1);
    EXPECT_EQ(heard, "ab");
}

TEST(Event, ErrorsEndARaiseButNotSafeInvoke) {
    std::string heard;
    Event<int> event;
    Ear a(heard, 'a'), b(heard, 'b'), c(heard, 'c');
    event.Add(&a, &Ear::Hear);
    event.Add(&b, &Ear::Throw);
    event.Add(&c, &Ear::Hear);
    EXPECT_THROW(event.Raise(1), std::runtime_error);
    EXPECT_EQ(heard, "ab");
    heard.clear();
    EXPECT_THROW(event.SafeInvoke(1), std::runtime_error);  // one error comes as itself
    EXPECT_EQ(heard, "abc");

    event.Add(&a, &Ear::Throw);
    try {
        event.SafeInvoke(1);
        FAIL();
    } catch (const Errors& errors) {
        EXPECT_EQ(errors.all.size(), 2u);
        EXPECT_STREQ(errors.what(), "b\na");
    }
}

TEST(Event, QuestionsStopAtTheFirstOtherAnswer) {
    std::string heard;
    Question<int> question;
    EXPECT_TRUE(question.AllTrue(1));
    EXPECT_TRUE(question.AllFalse(1));
    Ear a(heard, 'a'), b(heard, 'b'), c(heard, 'c');
    question.Add(&a, &Ear::Yes);
    question.Add(&b, &Ear::No);
    question.Add(&c, &Ear::Yes);
    EXPECT_FALSE(question.AllTrue(1));
    EXPECT_EQ(heard, "ab");
    EXPECT_FALSE(question.AllFalse(1));
    EXPECT_EQ(heard, "aba");
}

TEST(Event, EverybodyIsAskedForAnAnswerOfAnyKind) {
    ListenerList<std::string, int> guesses;
    auto answers = [&](int number) {
        std::string all;
        for (const std::string& answer : guesses.InvokeEach(number)) all += answer + ' ';
        return all;
    };
    EXPECT_EQ(answers(2), "");
    guesses.Add(+[](int number) { return std::to_string(number); });
    guesses.Add(+[](int number) { return std::string(static_cast<size_t>(number), 'x'); });
    EXPECT_EQ(answers(2), "2 xx ");
}

TEST(Event, NobodyIsAskedBeforeTheAnswerIsWanted) {
    std::string heard;
    Question<int> question;
    Ear a(heard, 'a');
    a.victim = std::make_unique<Ear>(heard, 'b');
    question.Add(&a, &Ear::Yes);
    question.Add(a.victim.get(), &Ear::No);
    auto answers = question.InvokeEach(1);
    EXPECT_EQ(heard, "");
    for (bool answer : answers)
        if (answer) break;
    EXPECT_EQ(heard, "a");
    for (bool answer : answers) heard += answer ? '+' : '-';
    EXPECT_EQ(heard, "aa+b-");
    a.victim.reset();
    for (bool answer : answers) heard += answer ? '+' : '-';
    EXPECT_EQ(heard, "aa+b-a+");
}
