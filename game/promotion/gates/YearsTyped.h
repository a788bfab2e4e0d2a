#pragma once
#include <string>

/// Tells a grown-up from a child that taps about, who hits a right year once in 120 tries. A grown-up types without
/// long stops and errs once at most. Whoever does otherwise types the same year once more, which taps at random don't
/// do.
class YearsTyped {
public:
    /// Whether this one counts at once. `seconds`: from the first digit to the last.
    bool IsAccepted(const std::string& year, bool isRight, float seconds);
    void Disturbed() { ++mistakes; }  // somebody went on tapping after it
    void Forget() { *this = {}; }     // a grown-up has passed

private:
    std::string last;
    double lastAt = 0;
    int mistakes = 0;
};
