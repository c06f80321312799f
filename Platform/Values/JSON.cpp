/*
 * Reads, builds, searches, compares and writes JSON values that are small cells: short texts,
 * booleans and null stand within the cell, while everything else lies in memory blocks behind it.
 * Only the outermost value owns its chain of blocks; the cells within it merely borrow, so one
 * release frees the whole tree. Parsing collects finished cells on a stack and moves them into
 * blocks whenever a container ends. Members of objects are kept sorted and without duplicates,
 * which both the look-up by name and the comparison rely on. Numbers stay in their written digits
 * and are converted only when somebody asks for them.
 */
#include "Platform/Values/JSON.hpp"

#include <algorithm>
#include <bit>
#include <boost/json/basic_parser_impl.hpp>
#include <boost/json/src.hpp>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <new>
#include <ostream>

#include "Platform/Values/ICUText.hpp"

namespace platform {

namespace {

// Bounds the recursion of copying, comparing and writing for values that were parsed. Values put
// together with array() and object() are not checked against it.
constexpr size_t deepestNesting = 256;

// Rounds up to a multiple of 8: 13 becomes 16, and 16 stays 16. Cells hold a pointer, so whatever
// follows a text in a block must start at such a place again.
size_t aligned(size_t size) {
    return (size + 7) & ~size_t{7};
}

}  // namespace

// The memory of an owning value: a chain of blocks. What the value itself points to stands at the start of
// the first block, so the value needs no second pointer, and whole chains are joined without copying.
class JSON::Memory {
 public:
    // Header and content come from a single malloc, so a block must go back through free(), never
    // through delete. The content is not initialized.
    static Memory* allocate(size_t size) {
        void* place = std::malloc(sizeof(Memory) + size);
        if (!place) throw std::bad_alloc();
        return new (place) Memory;
    }
    // The reverse of content(): steps back over the header. This holds only for an owned cell, as
    // a borrowed one may point into the middle of a block.
    static Memory* of(const Cell& owner) { return static_cast<Memory*>(owner.far.content) - 1; }

    char* content() { return reinterpret_cast<char*>(this + 1); }

    // Inserts the whole other chain behind the first block, in constant time: A, B joined with C,
    // D becomes A, C, D, B. This block stays the first, so the owner's content pointer remains
    // right. `other` must be the first block of its chain and must not be freed on its own
    // afterwards.
    void join(Memory* other) {
        other->last->next = next;
        // With further blocks behind this one, the old end remains the end. Only a single block
        // gets a new one, and a later join would cut off blocks if it were not noted here.
        if (last == this) last = other->last;
        next = other;
    }

    void free() {
        for (Memory* block = this; block;) {
            // The link has to be read before the block that holds it is gone.
            Memory* following = block->next;
            std::free(block);
            block = following;
        }
    }

 private:
    Memory* next = nullptr;
    Memory* last = this;  // kept by the first block of a chain only
};

namespace {

// Most objects are short and arrive half sorted: there the plain way is the fastest.
template <class T, class Less>
void sortStably(std::span<T> items, Less less) {
    // Longer lists are sorted by pointers into a copy, since the items themselves are overwritten
    // while the result is written back.
    if (items.size() > 32) {
        std::vector<T> before(items.begin(), items.end());
        std::vector<const T*> order;
        for (const T& item : before) order.push_back(&item);
        // Of equal items, the one at the lower address came first. That makes the order stable
        // although the sort itself is not, and arrange() needs this to tell which duplicate came
        // last.
        std::ranges::sort(order, [&](auto* a, auto* b) { return less(*a, *b) || (!less(*b, *a) && a < b); });
        std::ranges::transform(order, items.begin(), [](auto* item) { return *item; });
        return;
    }
    for (size_t next = 1; next < items.size(); ++next) {
        T moving = items[next];
        size_t place = next;
        // Stops at an equal item, which keeps equal ones in their order. For items already in
        // order, this costs one comparison each.
        for (; place > 0 && less(moving, items[place - 1]); --place) items[place] = items[place - 1];
        items[place] = moving;
    }
}

// Turns eight characters into a number whose highest byte is the first character, so that
// comparing two numbers gives the same answer as comparing the bytes from left to right. The copy
// allows any address, aligned or not.
uint64_t bigEndianWord(const char* bytes) {
    uint64_t word;
    std::memcpy(&word, bytes, sizeof word);
    return __builtin_bswap64(word);
}

}  // namespace

// Cells are what values are made of, without ownership: they can be moved about as plain bytes.
struct JSON::Cells {
    // members() reads these pairs as JSON::Member, so name and value must stay next to each other
    // in this order.
    struct Pair {
        Cell name, value;
    };

    // For a short text the view points into the cell itself, so it is valid only while that cell
    // stays where it is.
    static std::string_view text(const Cell& cell) {
        if (cell.near.storage == Storage::inside) return {cell.near.text, cell.near.size};
        return {static_cast<const char*>(cell.far.content), cell.far.size};
    }

    // The text must fit into Near::text; callers check that. Unused characters stay zero, which
    // less() depends on.
    static Cell inside(Kind kind, std::string_view text) {
        Cell cell{.near = {kind, Storage::inside, static_cast<uint8_t>(text.size()), {}}};
        text.copy(cell.near.text, text.size());
        return cell;
    }

    // The size means bytes for a text, elements for an array and members for an object. It must
    // fit into 32 bits, and a larger one throws instead of being cut off.
    static Cell far(Kind kind, Storage storage, size_t size, void* content) {
        if (size > UINT32_MAX) throw std::length_error("a JSON value has too many parts");
        return {.far = {kind, storage, static_cast<uint32_t>(size), content}};
    }

    static bool less(const Cell& left, const Cell& right) {
        if (left.near.storage != Storage::inside || right.near.storage != Storage::inside) {
            return text(left) < text(right);
        }
        // Two short names are compared as whole words, without a loop. The second word starts at
        // byte 5 and overlaps the first, so together they cover bytes 0 to 12.
        const char *a = left.near.text, *b = right.near.text;
        if (uint64_t x = bigEndianWord(a), y = bigEndianWord(b); x != y) return x < y;
        if (uint64_t x = bigEndianWord(a + 5), y = bigEndianWord(b + 5); x != y) return x < y;
        // Equal words can still differ in length, when one name ends in real zero bytes where the
        // other has only filling. The shorter one comes first, just as in the comparison of views
        // above.
        return left.near.size < right.near.size;
    }

    // Brings members into ascending order; of equal names the last one stays. Returns how many are left.
    static size_t arrange(Pair* members, size_t count) {
        auto byName = [](const Pair& a, const Pair& b) { return less(a.name, b.name); };
        sortStably(std::span(members, count), byName);
        size_t kept = 0;
        for (size_t i = 0; i < count; ++i) {
            // Skips a member if the next one has the same name. From a:1, b:2, a:3 the sorting
            // makes a:1, a:3, b:2, and a:3, b:2 remain, so the result is 2.
            if (i + 1 < count && !byName(members[i], members[i + 1])) continue;
            members[kept++] = members[i];
        }
        return kept;
    }

    // An object with three members has six cells, as names and values count separately.
    static size_t cellCount(const Cell& container) {
        return container.far.size * (container.near.kind == Kind::object ? 2 : 1);
    }

    // How much memory a copy of everything behind the cell takes.
    static size_t weight(const Cell& cell) {
        if (cell.near.storage == Storage::inside) return 0;
        // Relies on the order of the kinds: all that stand before array have a text behind them,
        // not cells.
        if (cell.near.kind < Kind::array) return aligned(cell.far.size);
        auto* parts = static_cast<const Cell*>(cell.far.content);
        size_t sum = cellCount(cell) * sizeof(Cell);
        for (size_t i = 0; i < cellCount(cell); ++i) sum += weight(parts[i]);
        return sum;
    }

    // Copies to `place` and moves it behind what was written.
    static Cell copy(const Cell& cell, char*& place) {
        if (cell.near.storage == Storage::inside) return cell;
        Cell result = cell;
        // The copied bytes belong to the block of the outermost value. Whoever starts the copying
        // marks that one cell as owned.
        result.far.storage = Storage::borrowed;
        result.far.content = place;
        if (cell.near.kind < Kind::array) {
            std::memcpy(place, cell.far.content, cell.far.size);
            place += aligned(cell.far.size);
            return result;
        }
        auto* from = static_cast<const Cell*>(cell.far.content);
        auto* to = reinterpret_cast<Cell*>(place);
        // Room for all cells of this container is set aside before the parts are copied, so their
        // contents land behind it. Each step forward has its counterpart in weight(), and the two
        // must be changed together, or the block would be too small.
        place += cellCount(cell) * sizeof(Cell);
        for (size_t i = 0; i < cellCount(cell); ++i) to[i] = copy(from[i], place);
        return result;
    }

    // Hands the cell of a value over to `memory`, which from now on owns what the value owned.
    static Cell take(JSON& value, Memory* memory) {
        Cell cell = value.cell;
        // The value becomes null, so its destructor has nothing to free that now belongs to
        // `memory`.
        value.cell = {.near = {}};
        if (cell.near.storage == Storage::owned) {
            memory->join(Memory::of(cell));
            cell.near.storage = Storage::borrowed;
        }
        return cell;
    }
};

// Takes the parser's events and puts the parts of all containers into few, large blocks.
class JSON::Reader {
 public:
    // The parser demands these limits of its handler. They match the 32 bits that a cell has for
    // its size.
    static constexpr size_t max_array_size = UINT32_MAX;
    static constexpr size_t max_object_size = UINT32_MAX;
    static constexpr size_t max_string_size = UINT32_MAX;
    static constexpr size_t max_key_size = UINT32_MAX;
    using Error = boost::json::error_code;
    using Text = boost::json::string_view;

    // Frees what was collected when parsing fails. After result() the blocks belong to the value,
    // and nothing is left here.
    ~Reader() {
        if (blocks) blocks->free();
    }

    JSON result() {
        // After a complete document, exactly one cell is on the stack. Without one, back() would
        // have nothing to return, so parse() comes here only if there was no error.
        Cell root = open.back();
        if (root.near.storage == Storage::inside) return fromCell(root);
        // The outermost value owns all blocks, so its parts must stand at the start of the first one.
        size_t size = root.near.kind < Kind::array ? root.far.size : Cells::cellCount(root) * sizeof(Cell);
        Memory* first = Memory::allocate(size);
        // Only the outermost layer moves. The parts further in keep their places in the older
        // blocks, which are joined behind the new one.
        std::copy_n(static_cast<const char*>(root.far.content), size, first->content());
        if (blocks) first->join(std::exchange(blocks, nullptr));
        root.far.content = first->content();
        root.far.storage = Storage::owned;
        return fromCell(root);
    }

    bool on_document_begin(Error&) { return true; }
    bool on_document_end(Error&) { return true; }
    bool on_array_begin(Error&) { return true; }
    bool on_object_begin(Error&) { return true; }
    // Each element, however large, has left one cell on the stack by now, so the count alone tells
    // where the array begins.
    bool on_array_end(size_t count, Error&) {
        close(Kind::array, count, count);
        return true;
    }
    bool on_object_end(size_t count, Error&) {
        // Names and values lie alternately on the stack and are sorted right there. For
        // {"a":1,"a":2} four cells leave the stack, but only the two of the last member are
        // stored.
        auto* members = reinterpret_cast<Cells::Pair*>(open.data() + open.size() - 2 * count);
        close(Kind::object, Cells::arrange(members, count), 2 * count);
        return true;
    }
    bool on_string_part(Text part, size_t, Error&) { return addPart(part); }
    bool on_string(Text last, size_t, Error&) { return add(Kind::string, last); }
    bool on_key_part(Text part, size_t, Error&) { return addPart(part); }
    bool on_key(Text last, size_t, Error&) { return add(Kind::string, last); }
    bool on_number_part(Text part, Error&) { return addPart(part); }
    // The converted number is ignored and the digits are kept, so a long decimal fraction loses
    // nothing.
    bool on_int64(int64_t, Text last, Error&) { return add(Kind::number, last); }
    bool on_uint64(uint64_t, Text last, Error&) { return add(Kind::number, last); }
    bool on_double(double, Text last, Error&) { return add(Kind::number, last); }
    bool on_bool(bool value, Error&) {
        // A boolean has no text; its value stands in the size field, where boolean() reads it.
        open.push_back({.near = {Kind::boolean, Storage::inside, value, {}}});
        return true;
    }
    bool on_null(Error&) {
        open.push_back({.near = {}});
        return true;
    }
    bool on_comment_part(Text, Error&) { return true; }
    bool on_comment(Text, Error&) { return true; }

 private:
    // Takes the cell over as it is, without copying what is behind it. If the cell is marked as
    // owned, the new value is the one that frees the blocks.
    static JSON fromCell(const Cell& cell) {
        JSON value;
        value.cell = cell;
        return value;
    }

    bool addPart(Text part) {
        begun.append(part.data(), part.size());
        return true;
    }

    bool add(Kind kind, Text last) {
        std::string_view text(last.data(), last.size());
        // Most often, a text that arrives whole is taken straight from the input; only one in
        // parts is put together in `begun` first.
        if (!begun.empty()) text = begun.append(text);
        if (text.size() <= sizeof(Near::text)) {
            open.push_back(Cells::inside(kind, text));
        } else {
            char* place = reserve(text.size());
            std::memcpy(place, text.data(), text.size());
            open.push_back(Cells::far(kind, Storage::borrowed, text.size(), place));
        }
        // Has to wait until the text is stored, because it may point into `begun`.
        begun.clear();
        return true;
    }

    // Moves the parts of a finished container from the stack to where they stay.
    void close(Kind kind, size_t size, size_t cellsOnStack) {
        const Cell* parts = open.data() + open.size() - cellsOnStack;
        // The cell is made before its place is known, because far() checks the size and
        // cellCount() needs the finished cell.
        Cell container = Cells::far(kind, Storage::borrowed, size, nullptr);
        container.far.content = reserve(Cells::cellCount(container) * sizeof(Cell));
        std::copy_n(parts, Cells::cellCount(container), static_cast<Cell*>(container.far.content));
        // The parts were copied before this, as shrinking and pushing make their place on the
        // stack free for the container's own cell.
        open.resize(open.size() - cellsOnStack);
        open.push_back(container);
    }

    char* reserve(size_t size) {
        size = aligned(size);
        if (size > available) {
            // Blocks grow from 256 bytes by doubling up to 65536, so small documents take little
            // memory and large ones few allocations. A request beyond that gets a block of its own
            // size.
            blockSize = std::min<size_t>(blockSize * 2, 1 << 16);
            size_t newSize = std::max(size, blockSize);
            Memory* block = Memory::allocate(newSize);
            // The new block becomes the first, with the earlier ones behind it. Those never move,
            // so cells that point into them stay valid.
            if (blocks) block->join(blocks);
            blocks = block;
            free = block->content();
            available = newSize;
        }
        available -= size;
        return std::exchange(free, free + size);
    }

    std::vector<Cell> open;  // finished values whose container hasn't ended yet
    std::string begun;       // the start of a text that the parser delivers in parts
    Memory* blocks = nullptr;
    char* free = nullptr;
    size_t available = 0;
    size_t blockSize = 128;
};

JSON JSON::parse(std::string_view text) {
    boost::json::parse_options options;
    options.max_depth = deepestNesting;
    boost::json::basic_parser<Reader> parser(options);
    boost::json::error_code error;
    // The false says that no more text will follow, so a document that breaks off is an error and
    // not a reason to wait.
    size_t read = parser.write_some(false, text.data(), text.size(), error);
    // The parser stops after one complete value; anything that it left unread makes the whole text
    // invalid.
    if (!error && read < text.size()) error = boost::json::error::extra_data;
    if (error == boost::json::error::too_deep) {
        throw JSONError(JSONError::Reason::tooDeep, "JSON is nested too deep");
    }
    if (error) {
        throw JSONError(JSONError::Reason::malformed,
                        "JSON can't be read at byte " + std::to_string(read) + ": " + error.message());
    }
    return parser.handler().result();
}

JSON::JSON(double number) : JSON() {
    if (!std::isfinite(number)) throw JSONError(JSONError::Reason::notANumber, "JSON has no such number");
    char text[32];
    double size = std::abs(number);
    // Very small and very large numbers get an exponent, as their zeros would not fit into the
    // buffer: 0.5 is written "0.5", but 1e21 becomes "1e+21". Without a given precision, to_chars
    // writes the fewest digits that lead back to the same double.
    bool plain = size == 0 || (size >= 1e-6 && size < 1e21);
    auto format = plain ? std::chars_format::fixed : std::chars_format::scientific;
    char* end = std::to_chars(text, text + sizeof text, number, format).ptr;
    *this = JSON(Kind::number, {text, end});
}

JSON::JSON(Kind kind, std::string_view text) : JSON() {
    if (text.size() <= sizeof(Near::text)) {
        cell = Cells::inside(kind, text);
        return;
    }
    Memory* memory = Memory::allocate(text.size());
    std::memcpy(memory->content(), text.data(), text.size());
    cell = Cells::far(kind, Storage::owned, text.size(), memory->content());
}

JSON::JSON(const JSON& other) : cell(other.cell) {
    if (cell.near.storage == Storage::inside) return;
    // The whole tree fits into one block, measured beforehand, however many blocks the original is
    // spread over. A copy of an element thus no longer depends on the container it came from.
    Memory* memory = Memory::allocate(Cells::weight(cell));
    char* place = memory->content();
    cell = Cells::copy(cell, place);
    cell.near.storage = Storage::owned;
}

// Valid only for an owned cell, because only there does the header stand right before the content.
void JSON::release() noexcept {
    Memory::of(cell)->free();
}

JSON JSON::array(std::vector<JSON> elements) {
    Memory* memory = Memory::allocate(elements.size() * sizeof(Cell));
    auto* place = reinterpret_cast<Cell*>(memory->content());
    // What the elements own is joined behind `memory`, which stays the first block, as the result
    // needs it to be. The elements are null afterwards.
    for (JSON& element : elements) *place++ = Cells::take(element, memory);
    JSON result;
    result.cell = Cells::far(Kind::array, Storage::owned, elements.size(), memory->content());
    return result;
}

JSON JSON::object(std::span<const Field> fields) {
    Memory* memory = Memory::allocate(fields.size() * sizeof(Cells::Pair));
    auto* members = reinterpret_cast<Cells::Pair*>(memory->content());
    size_t count = 0;
    for (const Field& field : fields) {
        // Absent fields leave no gap, since `count` advances only for those that are stored.
        if (field.absent) continue;
        // Although the span is const, names and values are moved out of the fields, so a list of
        // fields can be used only once.
        members[count++] = {Cells::take(field.name, memory), Cells::take(field.value, memory)};
    }
    JSON result;
    result.cell = Cells::far(Kind::object, Storage::owned, Cells::arrange(members, count), members);
    return result;
}

std::optional<bool> JSON::boolean() const {
    if (kind() != Kind::boolean) return std::nullopt;
    return cell.near.size != 0;
}

std::optional<int64_t> JSON::integer() const {
    if (kind() != Kind::number) return std::nullopt;
    std::string_view digits = text();
    int64_t value = 0;
    // The end must be checked too: for "1e3" the conversion succeeds with 1 and stops at the e.
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
    if (error == std::errc() && end == digits.data() + digits.size()) return value;
    // "1e3" and "5.0" are whole numbers too.
    auto exact = Decimal::parse(digits);
    // A number is whole if the way to an integer and back leaves it unchanged; 5.5 doesn't pass.
    if (!exact || *exact != Decimal(exact->toInteger())) return std::nullopt;
    return exact->toInteger();
}

std::optional<double> JSON::number() const {
    if (kind() != Kind::number) return std::nullopt;
    std::string_view digits = text();
    double value = 0;
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
    // A number such as 1e999 is valid JSON but beyond a double, and yields nothing.
    if (error != std::errc()) return std::nullopt;
    return value;
}

std::optional<Decimal> JSON::decimal() const {
    // Whoever sends more than that must not make a sum or a product overflow.
    static const Decimal tooMuch = 1e38_decimal;
    // Amounts sent as strings, such as "12.50", are accepted as well. The limit below applies to
    // both signs.
    auto amount = kind() == Kind::number || kind() == Kind::string ? Decimal::parse(text()) : std::nullopt;
    return amount && amount->absolute() < tooMuch ? amount : std::nullopt;
}

std::optional<std::string> JSON::string() const {
    if (kind() != Kind::string) return std::nullopt;
    return std::string(text());
}

std::string_view JSON::text() const {
    // The check is needed because the size of a boolean is its value, not a length.
    return kind() == Kind::string || kind() == Kind::number ? Cells::text(cell) : std::string_view();
}

std::span<const JSON> JSON::elements() const {
    if (kind() != Kind::array) return {};
    // The stored cells are viewed as values where they lie, which requires that a JSON consists of
    // its cell alone. The span is valid only as long as the container.
    return {static_cast<const JSON*>(cell.far.content), cell.far.size};
}

std::span<const JSON::Member> JSON::members() const {
    if (kind() != Kind::object) return {};
    return {static_cast<const Member*>(cell.far.content), cell.far.size};
}

const JSON* JSON::find(std::string_view name) const {
    auto all = members();
    // A long name is only borrowed for the search, so nothing is allocated, and the const_cast is
    // never used for writing.
    Cell wanted = name.size() <= sizeof(Near::text) ? Cells::inside(Kind::string, name)
                                                    : Cells::far(Kind::string, Storage::borrowed, name.size(),
                                                                 const_cast<char*>(name.data()));
    auto isBefore = [](const Member& member, const Cell& wanted) {
        return Cells::less(member.name.cell, wanted);
    };
    // The binary search requires the order that arrange() made with the same less(). It finds the
    // first name that isn't smaller, so one more comparison tells whether it is equal.
    auto place = std::lower_bound(all.begin(), all.end(), wanted, isBefore);
    bool found = place != all.end() && !Cells::less(wanted, place->name.cell);
    return found ? &place->value : nullptr;
}

namespace {
// Returned for missing names and indexes, and for values of another kind. Look-ups can therefore
// be chained: value["a"]["b"] is null if there is no "a".
const JSON nothing;
}

const JSON& JSON::operator[](std::string_view name) const {
    const JSON* value = find(name);
    return value ? *value : nothing;
}

const JSON& JSON::operator[](size_t index) const {
    auto all = elements();
    return index < all.size() ? all[index] : nothing;
}

bool operator==(const JSON& left, const JSON& right) {
    if (left.kind() != right.kind()) return false;
    switch (left.kind()) {
        case JSON::Kind::null:
            return true;
        case JSON::Kind::boolean:
            return left.boolean() == right.boolean();
        case JSON::Kind::number: {
            if (left.text() == right.text()) return true;
            // Different digits can mean the same number, as 1.0 and 1e0 do. Decimals are compared
            // exactly, and doubles are used only if the left number is too large or unreadable as
            // a decimal.
            auto exact = left.decimal();
            return exact ? exact == right.decimal() : left.number() == right.number();
        }
        case JSON::Kind::string:
            return left.text() == right.text();
        case JSON::Kind::array:
            return std::ranges::equal(left.elements(), right.elements());
        case JSON::Kind::object:
            // Both sides are sorted by name, so objects are equal whatever order their members
            // were written in.
            return std::ranges::equal(left.members(), right.members(), [](const auto& a, const auto& b) {
                return a.name == b.name && a.value == b.value;
            });
    }
    return false;
}

namespace {

std::string escaped(char c) {
    switch (c) {
        case '"':
            return "\\\"";
        case '\\':
            return "\\\\";
        case '\n':
            return "\\n";
        case '\r':
            return "\\r";
        case '\t':
            return "\\t";
        default:
            return {'\\', 'u', '0', '0', "0123456789abcdef"[c >> 4], "0123456789abcdef"[c & 15]};
    }
}

void writeString(std::string& out, std::string_view text) {
    // Names of files and the like may hold any bytes; with broken UTF-8 nobody could read the whole again.
    std::string repaired;
    // Plain ASCII skips the conversion. Otherwise the way through ICU puts replacement characters
    // where the bytes are not valid UTF-8.
    if (std::ranges::any_of(text, [](char c) { return c < 0; })) text = repaired = utf8(icuText(text));

    out += '"';
    size_t written = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        char c = text[i];
        // Ordinary characters are only passed over and later appended in one run. In a"b the quote
        // at index 1 writes the a and the escaped quote, and the b follows after the loop. The
        // cast keeps bytes of UTF-8 from counting as control characters.
        if (static_cast<unsigned char>(c) >= 0x20 && c != '"' && c != '\\') continue;
        out.append(text, written, i - written).append(escaped(c));
        written = i + 1;
    }
    out.append(text, written).append(1, '"');
}

// Writes without blanks, or with each part on a line of its own.
class Writer {
 public:
    explicit Writer(bool pretty) : pretty(pretty) {}

    void write(const JSON& value) {
        switch (value.kind()) {
            case JSON::Kind::null:
                out += "null";
                break;
            case JSON::Kind::boolean:
                out += *value.boolean() ? "true" : "false";
                break;
            case JSON::Kind::number:
                out += value.text();
                break;
            case JSON::Kind::string:
                writeString(out, value.text());
                break;
            case JSON::Kind::array:
                writeParts('[', value.elements(), ']', [this](const JSON& element) { write(element); });
                break;
            case JSON::Kind::object:
                writeParts('{', value.members(), '}', [this](const JSON::Member& member) {
                    writeString(out, member.name.text());
                    out += pretty ? " : " : ":";
                    write(member.value);
                });
                break;
        }
    }

    std::string out;

 private:
    void writeParts(char begin, auto parts, char end, auto writePart) {
        out += begin;
        ++depth;
        for (const auto& part : parts) {
            // The first part is recognized by its address, so the parts must be visited by
            // reference, not as copies.
            if (&part != &parts.front()) out += ',';
            breakLine();
            writePart(part);
        }
        // Reduced before the last line break, so that the closing bracket lines up with the line
        // that opened it. Empty containers get no break and stay "[]" or "{}".
        --depth;
        if (!parts.empty()) breakLine();
        out += end;
    }

    void breakLine() {
        if (pretty) out.append("\n").append(depth * 2, ' ');
    }

    bool pretty;
    size_t depth = 0;
};

}  // namespace

std::string JSON::toString() const {
    Writer writer(false);
    writer.write(*this);
    // As a member of a local object, the text would be copied without the move.
    return std::move(writer.out);
}

std::string JSON::toPrettyString() const {
    Writer writer(true);
    writer.write(*this);
    return std::move(writer.out);
}

std::ostream& operator<<(std::ostream& stream, const JSON& value) {
    return stream << value.toString();
}

}  // namespace platform
