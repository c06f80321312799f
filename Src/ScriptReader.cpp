/*
 * Turns the text of a game into a Script, a flat list of functions in which blocks have become
 * jumps. The text is read twice: declare collects the names, then statement adds the lines. Both
 * work on the tokens that split makes of one line, with position as the place reached. Expressions
 * become functions too, computed whenever their line runs. Open blocks wait on a stack until their
 * end is read, when the jumps still open get their targets. The first mistake stops the reading
 * with a ScriptError.
 */
#include "Src/ScriptReader.hpp"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <fstream>
#include <iterator>
#include <limits>
#include <sstream>

#include "Src/Engine.hpp"

namespace {

struct Operator {
    std::string_view symbol;
    int level;  // the higher, the tighter it binds
    // Gets 32-bit values in 64 bits, so no sum or product of two can overflow before checked looks
    // at it.
    std::int64_t (*apply)(std::int64_t, std::int64_t);
};

std::int64_t quotient(std::int64_t a, std::int64_t b) {
    // For % as well, which is built on this. The result is cut towards zero: -7 / 3 is -2, and so
    // -7 % 3 is -1.
    if (b == 0) throw std::domain_error("division by zero");
    return a / b;
}

// The functions get finished values, so "and" and "or" compute both sides even where the left one
// decides.
const Operator operators[] = {
    {"or", 1, [](auto a, auto b) -> std::int64_t { return a || b; }},
    {"and", 2, [](auto a, auto b) -> std::int64_t { return a && b; }},
    {"=", 3, [](auto a, auto b) -> std::int64_t { return a == b; }},
    {"!=", 3, [](auto a, auto b) -> std::int64_t { return a != b; }},
    {"<", 3, [](auto a, auto b) -> std::int64_t { return a < b; }},
    {">", 3, [](auto a, auto b) -> std::int64_t { return a > b; }},
    {"<=", 3, [](auto a, auto b) -> std::int64_t { return a <= b; }},
    {">=", 3, [](auto a, auto b) -> std::int64_t { return a >= b; }},
    {"+", 4, [](auto a, auto b) { return a + b; }},
    {"-", 4, [](auto a, auto b) { return a - b; }},
    {"*", 5, [](auto a, auto b) { return a * b; }},
    {"/", 5, quotient},
    {"%", 5, [](auto a, auto b) { return a - quotient(a, b) * b; }},
};

// With this, "not a = b" denies the whole comparison, while "not a and b" denies only a.
constexpr int looserThanComparisons = 2;

// Declarations that are no scripts.
bool onlyNames(std::string_view word) {
    return word == "constant" || word == "constants" || word == "variable" || word == "variables" ||
           word == "spot";
}

std::int32_t checked(std::int64_t value) {
    if (value != static_cast<std::int32_t>(value)) throw std::range_error("the number grows too large");
    return static_cast<std::int32_t>(value);
}

bool isWordCharacter(char c) {
    // The cast matters for bytes above 127, which may be negative as char and which isalnum must
    // not get.
    return std::isalnum(static_cast<unsigned char>(c)) || c == '_';
}

}  // namespace

Script ReadScript(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw std::runtime_error("There is no game at " + file.string());
    return ReadScript(std::string(std::istreambuf_iterator<char>(stream), {}), file.filename().string());
}

Script ReadScript(const std::string& text, const std::string& file) {
    return ScriptReader(text, file).read();
}

ScriptReader::ScriptReader(std::string text, std::string file) : source(std::move(text)) {
    script.file = std::move(file);
}

Script ScriptReader::read() {
    // Names first, so that a room may send the player to one that stands further down.
    for (void (ScriptReader::*pass)() : {&ScriptReader::declare, &ScriptReader::statement}) {
        std::istringstream stream(source);
        lineNumber = 0;
        for (std::string line; std::getline(stream, line);) {
            ++lineNumber;
            tokens = split(line);
            position = 0;
            // Lines that are blank or hold only a comment have nothing but the end token.
            if (peek().kind != Token::Kind::end) (this->*pass)();
        }
    }
    if (!blocks.empty()) fail("an \"end\" is missing");
    if (script.lines.empty()) fail("the game has no script");
    // The script is moved out, so a reader is good for one reading.
    return std::move(script);
}

std::vector<ScriptReader::Token> ScriptReader::split(std::string_view line) const {
    std::vector<Token> found;
    // The whole run of characters must be digits, so "12ab" fails. Colours may use all 32 bits;
    // decimal numbers end at 2147483647.
    auto number = [&](std::string_view digits, int base) {
        std::uint32_t value = 0;
        auto [end, problem] = std::from_chars(digits.data(), digits.data() + digits.size(), value, base);
        bool tooLarge = base == 10 && value > std::numeric_limits<std::int32_t>::max();
        if (problem != std::errc() || end != digits.data() + digits.size() || tooLarge) {
            fail("\"" + std::string(digits) + "\" is no number");
        }
        return value;
    };
    for (std::size_t at = 0; at < line.size();) {
        char c = line[at];
        auto wordEnd = [&](std::size_t from) {
            while (from < line.size() && isWordCharacter(line[from])) ++from;
            return from;
        };
        // This takes in the carriage return of a file with such line endings.
        if (std::isspace(static_cast<unsigned char>(c))) {
            ++at;
        } else if (line.substr(at, 2) == "//") {
            break;
        } else if (c == '"') {
            std::size_t end = line.find('"', at + 1);
            if (end == line.npos) fail("the text has no closing quote");
            found.push_back({Token::Kind::text, std::string(line.substr(at + 1, end - at - 1))});
            at = end + 1;
        } else if (c == '\'' && at + 2 < line.size() && line[at + 2] == '\'') {
            // The character's code: 'q' is 113, as PK_NextKey would give it.
            found.push_back({Token::Kind::number, "", line[at + 1]});
            at += 3;
        } else if (c == '#') {  // a colour; the first two of eight digits say how much covers what is behind
            std::size_t end = wordEnd(at + 1);
            std::uint32_t colour = number(line.substr(at + 1, end - at - 1), 16);
            // The length includes the #. Six digits are made opaque: #FF8000 becomes 0xFFFF8000,
            // which is negative as a 32-bit integer.
            if (end - at == 7)
                colour |= 0xFF000000;
            else if (end - at != 9)
                fail("a colour has six or eight digits");
            found.push_back({Token::Kind::number, "", static_cast<std::int32_t>(colour)});
            at = end;
        } else if (isWordCharacter(c)) {
            std::size_t end = wordEnd(at);
            std::string word(line.substr(at, end - at));
            if (std::isdigit(static_cast<unsigned char>(c))) {
                found.push_back({Token::Kind::number, "", static_cast<std::int32_t>(number(word, 10))});
            } else {
                found.push_back({Token::Kind::word, word});
            }
            at = end;
        } else {
            std::string_view two = line.substr(at, 2);
            // Two characters are tried first, or "<=" would fall apart into "<" and "=".
            std::size_t length = two == "!=" || two == "<=" || two == ">=" ? 2 : 1;
            found.push_back({Token::Kind::symbol, std::string(line.substr(at, length))});
            at += length;
        }
    }
    // The token that marks the end of the line; read and expectEnd look for it.
    found.push_back({});
    return found;
}

bool ScriptReader::accept(std::string_view wordOrSymbol) {
    // A text in quotes never matches, so "end" in quotes closes no block.
    bool found = (peek().kind == Token::Kind::word || peek().kind == Token::Kind::symbol) &&
                 peek().text == wordOrSymbol;
    if (found) ++position;
    return found;
}

void ScriptReader::expect(std::string_view symbol) {
    if (!accept(symbol)) fail("\"" + std::string(symbol) + "\" is missing");
}

void ScriptReader::expectEnd() {
    if (peek().kind != Token::Kind::end) fail("there is too much on this line");
}

// "constant enter is 13", "variables home, visitors from 100", "room title is 1", "spot second is 0, 156"
void ScriptReader::declare() {
    const std::string kind = take().text;
    const bool isScript = kind == "room" || kind == "script";
    if (!isScript && !onlyNames(kind)) return;
    std::vector<std::string> names;
    do {
        const Token name = take();
        if (name.kind != Token::Kind::word) fail("a name is missing");
        if (constants.contains(name.text) || variables.contains(name.text))
            fail(name.text + " has a meaning already");
        names.push_back(name.text);
    } while (!isScript && accept(","));
    // One name takes "is", several take "from" and count upwards: "constants a, b from 5" makes a
    // 5 and b 6.
    expect(names.size() == 1 ? "is" : "from");
    if (kind == "spot") {
        const Number x = expression();
        expect(",");
        // Computed now and not when the game runs, so only names declared further up can be used.
        constants[names[0]] = Spot::number(x(), expression()());
        return expectEnd();
    }
    const bool isNegative = accept("-");
    const Token value = take();
    if (value.kind != Token::Kind::number) fail("a number is missing");
    expectEnd();
    // In 64 bits, so that counting past the largest 32-bit number is noticed by checked.
    std::int64_t number = isNegative ? -std::int64_t(value.number) : value.number;
    for (const std::string& name : names) {
        if (!kind.starts_with("variable")) {
            constants[name] = checked(number++);
            continue;
        }
        auto& all = QuobbVariables();
        if (number < 0 || number >= std::ssize(all))
            fail("variables have numbers up to " + std::to_string(all.size() - 1));
        // Lines of the script keep this address and use the engine's array directly, so the array
        // must stay in place while they can run.
        variables[name] = &all[std::size_t(number++)];
    }
}

void ScriptReader::statement() {
    if (onlyNames(peek().text)) return;
    if (accept("room") || accept("script")) {
        if (!blocks.empty()) fail("an \"end\" is missing above");
        // The first pass has entered the name already.
        std::int32_t number = constants[take().text];
        if (!script.starts.emplace(number, script.lines.size()).second) {
            fail("number " + std::to_string(number) + " is taken by another room or script");
        }
        blocks.push_back({Block::Kind::script, script.lines.size(), {}});
        // Without expectEnd, as "is" and the number are still on the line; declare has checked
        // them.
        return;
    }
    if (blocks.empty()) fail("this belongs into a room or script");
    if (accept("each")) {
        expect("frame");
        // Adds no line; it only remembers where the block's end must jump back to.
        blocks.push_back({Block::Kind::frames, script.lines.size(), {}});
    } else if (accept("if")) {
        blocks.push_back({Block::Kind::choice, 0, {}});
        condition();
    } else if (accept("else")) {
        // A start of 0 means that a plain "else" has come already, after which no other may
        // follow.
        if (blocks.back().kind != Block::Kind::choice || !blocks.back().start)
            fail("there is no \"if\" for this \"else\"");
        // Ends the branch before: whoever gets here has run it and must jump past the "end", whose
        // place closeBlock fills in.
        add([] { return false; });
        blocks.back().exits.push_back(script.lines.size() - 1);
        script.lines[std::exchange(blocks.back().start, 0) - 1].otherwise = script.lines.size();
        // Stays in the same block, so one "end" closes the whole chain.
        if (accept("if")) condition();
    } else if (accept("end")) {
        closeBlock();
    } else {
        Token word = take();
        if (auto target = variables.find(word.text); target != variables.end()) {
            expect("=");
            add([target = target->second, value = expression()] {
                *target = value();
                return true;
            });
        } else if (auto command = ScriptCommands().find(word.text); command != ScriptCommands().end()) {
            // The command reads its arguments from the line now, once; what it returns is called
            // each time the line runs.
            add([call = command->second(*this)] {
                call();
                return true;
            });
        } else {
            fail("\"" + word.text + "\" is neither a command nor a variable");
        }
    }
    expectEnd();
}

// In a choice, `start` is the number of the line whose "otherwise" is still open, counted from one.
void ScriptReader::condition() {
    add([holds = expression()] { return holds() != 0; });
    blocks.back().start = script.lines.size();
}

void ScriptReader::closeBlock() {
    Block block = std::move(blocks.back());
    blocks.pop_back();
    if (block.kind == Block::Kind::script) {
        // Every room and script ends with this line, so a jump past the last "end" inside it has a
        // line to land on.
        add([] {
            engine().interpreter.leave();
            return true;
        });
    } else if (block.kind == Block::Kind::frames) {
        add(
            [] {
                engine().interpreter.wait();
                // False leads back to the block's first line, where the next frame begins.
                return false;
            },
            block.start);
    } else {
        // Without a plain "else" the last condition is still open and leads past the "end" as
        // well.
        if (block.start) block.exits.push_back(block.start - 1);
        for (std::size_t exit : block.exits) script.lines[exit].otherwise = script.lines.size();
    }
}

void ScriptReader::add(std::function<bool()> run, std::size_t otherwise) {
    // The line number is kept for runFrame, which names it when the line fails.
    script.lines.push_back({std::move(run), otherwise, lineNumber});
}

// Takes only operators that bind tighter than level. In "10 - 4 - 3" the right side of the first
// minus stops at the second, which gives 3 and not 9; in "2 + 3 * 4" it goes on and takes the
// product.
ScriptReader::Number ScriptReader::expression(int level) {
    Number left = operand();
    while (true) {
        const Operator* found = nullptr;
        for (const Operator& candidate : operators) {
            if (candidate.level > level && accept(candidate.symbol)) {
                found = &candidate;
                break;
            }
        }
        if (!found) return left;
        // Copies the old left side into the new function; by reference it would end up calling
        // itself.
        left = [apply = found->apply, left, right = expression(found->level)] {
            return checked(apply(left(), right()));
        };
    }
}

ScriptReader::Number ScriptReader::operand() {
    // Binds tighter than any operator in the table. Negating the smallest 32-bit number fails in
    // checked.
    if (accept("-")) return [value = operand()] { return checked(-std::int64_t(value())); };
    if (accept("not")) return [value = expression(looserThanComparisons)] { return value() == 0; };
    if (accept("(")) {
        Number inner = expression();
        expect(")");
        return inner;
    }
    Token token = take();
    if (token.kind == Token::Kind::number) return [value = token.number] { return value; };
    if (token.kind != Token::Kind::word) fail("a number is missing");
    if (auto found = variables.find(token.text); found != variables.end()) {
        // Read anew at each run, unlike a constant, whose value is fixed here.
        return [value = found->second] { return *value; };
    }
    if (auto found = constants.find(token.text); found != constants.end()) {
        return [value = found->second] { return value; };
    }
    auto function = ScriptFunctions().find(token.text);
    if (function == ScriptFunctions().end()) fail("nothing is called \"" + token.text + "\"");
    // The parentheses are needed even if a function reads nothing between them.
    expect("(");
    Number call = function->second(*this);
    expect(")");
    return call;
}

// "{outs} out" holds a number. In "{outs: nobody | one | two}" the number chooses the words, and the last ones stand for
// all that are higher.
std::function<std::string()> ScriptReader::text() {
    Token token = take();
    if (token.kind != Token::Kind::text) fail("a text in quotes is missing");
    struct Piece {
        std::string before;
        Number value;
        std::vector<std::string> words;
    };
    std::vector<Piece> pieces;
    std::string_view rest = token.text;
    for (std::size_t open; (open = rest.find('{')) != rest.npos;) {
        std::size_t close = rest.find('}', open);
        if (close == rest.npos) fail("the text has no closing brace");
        const std::string_view inner = rest.substr(open + 1, close - open - 1);
        // Without a colon this is the length, so all of it is the expression and no words follow.
        const std::size_t colon = std::min(inner.find(':'), inner.size());
        // The part in braces takes the place of the line's tokens for a while, so that expression
        // can read it; afterwards the rest of the line goes on where it was.
        auto outerTokens = std::exchange(tokens, split(inner.substr(0, colon)));
        auto outerPosition = std::exchange(position, 0);
        Piece& piece = pieces.emplace_back(std::string(rest.substr(0, open)), expression());
        expectEnd();
        tokens = std::move(outerTokens);
        position = outerPosition;
        std::istringstream words(std::string(inner.substr(std::min(colon + 1, inner.size()))));
        // Nothing after the last bar adds no words, but a blank there adds empty ones: "{n: one
        // |}" has one choice, "{n: one | }" has two.
        for (std::string word; std::getline(words, word, '|');) {
            // A blank on each side belongs to the bar.
            if (word.starts_with(' ')) word.erase(0, 1);
            if (word.ends_with(' ')) word.pop_back();
            piece.words.push_back(word);
        }
        rest.remove_prefix(close + 1);
    }
    return [pieces, last = std::string(rest)] {
        std::string whole;
        for (const auto& [before, value, words] : pieces) {
            const std::int32_t number = value();
            whole += before;
            // With "nobody | one | two", -1 and 0 give "nobody", 1 gives "one" and 7 gives "two".
            whole += words.empty()
                         ? std::to_string(number)
                         : words[std::size_t(std::clamp<std::int64_t>(number, 0, std::ssize(words) - 1))];
        }
        return whole + last;
    };
}

void ScriptReader::fail(const std::string& problem) const {
    // For mistakes found while reading; lineNumber is the line that read has reached.
    throw ScriptError(script.file, lineNumber, problem);
}
