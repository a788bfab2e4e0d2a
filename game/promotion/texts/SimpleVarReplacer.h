#pragma once
#include <string>
#include <utility>
#include <vector>

/// Fills the placeholders of a link, such as "{SENDER}".
struct IVarReplacer {
    using List = std::vector<std::pair<std::string, std::string>>;  // each placeholder with its value

    virtual ~IVarReplacer() = default;
    virtual const List& ReplacementList() const = 0;
    virtual std::string Replace(std::string input) const = 0;
    virtual void AddEntry(const std::string& key, std::string value) = 0;  // the key without its braces
};

/// Replaces one placeholder after the other, in the order of adding, and escapes nothing.
class SimpleVarReplacer : public IVarReplacer {
public:
    SimpleVarReplacer() = default;
    explicit SimpleVarReplacer(const IVarReplacer& copyFrom) : _replacementList(copyFrom.ReplacementList()) {}

    const List& ReplacementList() const override { return _replacementList; }
    std::string Replace(std::string input) const override;
    void AddEntry(const std::string& key, std::string value) override;

private:
    List _replacementList;
};
