#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <tuple>
#include <utility>
#include <vector>

#include "Src/Script.hpp"

// Turns a script's text into functions, line by line. Every fault that can be seen before the game runs is
// reported here, with its line.
class ScriptReader {
 public:
    ScriptReader(std::string text, std::string file);
    Script read();

    // What a command or function takes next: a number worked out at each call, or a text with numbers in
    // braces.
    template <class Value>
    std::function<Value()> argument();
    void expect(std::string_view symbol);

 private:
    using Number = std::function<std::int32_t()>;

    struct Token {
        enum class Kind { end, number, word, text, symbol } kind = Kind::end;
        std::string text;
        std::int32_t number = 0;
    };
    struct Block {
        enum class Kind { script, frames, choice } kind;
        std::size_t start;
        std::vector<std::size_t> exits;  // lines that go on behind the block
    };

    std::vector<Token> split(std::string_view line) const;
    const Token& peek() const { return tokens[position]; }
    Token take() { return peek().kind == Token::Kind::end ? peek() : tokens[position++]; }
    bool accept(std::string_view wordOrSymbol);
    void expectEnd();

    void declare();
    void statement();
    void condition();
    void closeBlock();
    void add(std::function<bool()> run, std::size_t otherwise = 0);

    Number expression(int level = 0);
    Number operand();
    std::function<std::string()> text();

    [[noreturn]] void fail(const std::string& problem) const;

    std::string source;
    Script script;
    std::map<std::string, std::int32_t> constants;
    std::map<std::string, std::int32_t*> variables;
    std::vector<Block> blocks;
    std::vector<Token> tokens;
    std::size_t position = 0;
    int lineNumber = 0;
};

template <>
inline std::function<std::int32_t()> ScriptReader::argument() {
    return expression();
}
template <>
inline std::function<std::string()> ScriptReader::argument() {
    return text();
}

// Reads the arguments of one call and gives back the call itself.
template <class Result>
using CallReader = std::function<std::function<Result()>(ScriptReader&)>;

// A plain function becomes a word of the language: its parameters say what the script must write behind the
// word.
template <class Result, class... Parameters>
CallReader<Result> callOf(Result (*function)(Parameters...)) {
    return [function](ScriptReader& reader) -> std::function<Result()> {
        bool first = true;
        auto next = [&]<class Value>(std::type_identity<Value>) {
            if (!std::exchange(first, false)) reader.expect(",");
            return reader.argument<Value>();
        };
        std::tuple<std::function<std::decay_t<Parameters>()>...> arguments{
            next(std::type_identity<std::decay_t<Parameters>>())...};
        return [function, arguments] {
            return std::apply([&](const auto&... argument) { return function(argument()...); }, arguments);
        };
    };
}

// The words that scripts may use beside the language's own.
const std::map<std::string, CallReader<void>, std::less<>>& ScriptCommands();
const std::map<std::string, CallReader<std::int32_t>, std::less<>>& ScriptFunctions();
