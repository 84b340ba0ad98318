/*
 * Turns the mangled names of run-time types, and the compiler's spelling of enumerator values,
 * into readable text. FullTypeName demangles a name and rewrites it in steps whose order matters;
 * ShortTypeName then cuts the qualifiers out of that result. NamesIn serves the enumerator search
 * in the header, which relies on getting one entry for each value, in order.
 */
#include "engine/values/TypeName.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>

namespace Engine {

namespace {

// The search goes on behind the inserted text, so a replacement that contains `from` is not
// replaced again. `from` must not be empty.
void ReplaceAll(std::string& text, std::string_view from, std::string_view to) {
    for (std::size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
        text.replace(at, from.size(), to);
}

// Removes a default template argument, such as a container's allocator, with the comma before it.
void RemoveArgument(std::string& text, std::string_view name) {
    // The bracket belongs to the pattern, so only the whole name matches and the depth below
    // starts at 1.
    const std::string start = ", std::" + std::string(name) + "<";
    for (std::size_t at = 0; (at = text.find(start, at)) != std::string::npos;) {
        std::size_t end = at + start.size();
        // Stops just behind the matching bracket: "std::vector<int, std::allocator<int>>" becomes
        // "std::vector<int>".
        for (int depth = 1; depth > 0 && end < text.size(); end++)
            depth += text[end] == '<' ? 1 : text[end] == '>' ? -1 : 0;
        text.erase(at, end - at);
    }
}

std::string Demangled(const char* name) {
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> text(
        abi::__cxa_demangle(name, nullptr, nullptr, &status), &std::free);
    // Null means that the name could not be demangled; the raw name then stands in.
    return text ? text.get() : name;
}

}

std::string FullTypeName(std::type_index type) {
    std::string name = Demangled(type.name());
    ReplaceAll(name, "(anonymous namespace)::", "");
    ReplaceAll(name, "std::__cxx11::", "std::");
    // Must precede the removal of arguments, which would otherwise leave "std::vector<int >".
    ReplaceAll(name, " >", ">");
    for (const char* unwritten : {"char_traits", "allocator", "default_delete", "less", "hash", "equal_to"})
        RemoveArgument(name, unwritten);
    ReplaceAll(name, "std::basic_string<char>", "std::string");
    // Comes last, because the patterns above still contain "::".
    ReplaceAll(name, "::", ".");
    return name;
}

std::string ShortTypeName(std::type_index type) {
    std::string name;
    // For each open bracket, the start of the dotted name that is being read.
    std::vector<std::size_t> starts = {0};
    for (const char c : FullTypeName(type)) {
        if (c == '.') {
            // A dot shows that the part just read was a qualifier, so it is dropped:
            // "A.List<A.B.Timer>" becomes "List<Timer>".
            name.resize(starts.back());
            continue;
        }
        name += c;
        if (c == '<' || c == '(')
            starts.push_back(name.size());
        else if ((c == '>' || c == ')') && starts.size() > 1)
            starts.pop_back();
        else if (c == ' ' || c == ',')
            starts.back() = name.size();
    }
    return name;
}

std::vector<std::string_view> Detail::NamesIn(std::string_view spelledValues) {
    // "... [E = A::Color, Values = <A::Color::Red, (A::Color)1>]"
    constexpr std::string_view start = "Values = <";
    spelledValues.remove_prefix(spelledValues.rfind(start) + start.size());
    spelledValues.remove_suffix(std::string_view(">]").size());

    std::vector<std::string_view> names;
    std::size_t begin = 0;
    int depth = 0;
    for (std::size_t i = 0; i <= spelledValues.size(); i++) {
        // A comma supplied after the end closes the last value.
        const char c = i < spelledValues.size() ? spelledValues[i] : ',';
        depth += c == '<' ? 1 : c == '>' ? -1 : 0;
        if (c != ',' || depth > 0)
            continue;
        const std::string_view value = spelledValues.substr(begin, i - begin);
        // "A::Color::Red" gives "Red", while "(A::Color)1" gives "1", a number and so an empty
        // name.
        const std::string_view last = value.substr(value.find_last_of(":) ") + 1);
        const bool isNumber = last.empty() || last[0] == '-' || (last[0] >= '0' && last[0] <= '9');
        names.push_back(isNumber ? std::string_view() : last);
        begin = i + 1;
    }
    return names;
}

}
