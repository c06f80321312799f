/*
 * Takes plain structs apart without any per-struct code: it counts the fields of a struct, hands
 * them all to a function and finds out their names, all of which the compiler settles. The count
 * comes first, since it selects the matching structured binding in withFields(), and the names are
 * then read from the text the compiler writes for pointers to those fields. Names and visited
 * fields therefore share one order, that of declaration. equalBy() builds on the same access and
 * on the thread's comparesAll flag, which decides whether one field or all of them count.
 */
#pragma once

#include <array>
#include <tuple>

#include "Platform/Values/Enumeration.hpp"
#include "Platform/Values/Identity.hpp"

// The fields of a plain struct and their names, as the compiler knows them. The struct has no constructors,
// no base and at most 25 fields.
namespace platform {

namespace detail {

// Stands in for a value of whatever type a field has, so that an initialization can be tried
// without knowing the field types. It appears in unevaluated checks only, so the conversion never
// runs.
struct Anything {
    template <class T>
    operator T() const {
        __builtin_unreachable();  // only the compiler asks for it
    }
};

// Finds the count by trying longer and longer initializer lists. For a struct with two fields,
// lists of one and two Anything are accepted and the list of three is refused, so the recursion
// ends with two in Given.
template <class Record, class... Given>
consteval size_t fieldCount() {
    // Aggregate initialization accepts fewer values than there are fields but never more, so the
    // first refusal marks the end. A constructor or a base would change which lists are accepted,
    // and the count with it.
    if constexpr (requires { Record{Given()..., Anything()}; }) {
        return fieldCount<Record, Given..., Anything>();
    } else {
        return sizeof...(Given);
    }
}

}  // namespace detail

// Calls visit with all fields at once.
template <class Record, class Visit>
constexpr decltype(auto) withFields(Record& record, Visit&& visit) {
    // For a const record, Record is deduced as a const type. Removing the const makes both forms
    // count the same plain struct.
    constexpr size_t count = detail::fieldCount<std::remove_const_t<Record>>();
    // Without this check, an empty struct or one with 26 fields would match no branch below, and
    // visit would silently not be called.
    static_assert(count >= 1 && count <= 25);
    // A structured binding must spell out exactly as many names as there are fields, hence one
    // branch for each count. To allow more fields, add a branch and raise the limit in the
    // assertion and in the comment at the top.
    if constexpr (count == 1) {
        // The reference binds to the record itself, not to a copy: visit can change the fields of
        // a mutable record, and pointers to them stay valid after the call. Fields of a const
        // record arrive as const.
        auto& [f1] = record;
        return visit(f1);
    } else if constexpr (count == 2) {
        auto& [f1, f2] = record;
        return visit(f1, f2);
    } else if constexpr (count == 3) {
        auto& [f1, f2, f3] = record;
        return visit(f1, f2, f3);
    } else if constexpr (count == 4) {
        auto& [f1, f2, f3, f4] = record;
        return visit(f1, f2, f3, f4);
    } else if constexpr (count == 5) {
        auto& [f1, f2, f3, f4, f5] = record;
        return visit(f1, f2, f3, f4, f5);
    } else if constexpr (count == 6) {
        auto& [f1, f2, f3, f4, f5, f6] = record;
        return visit(f1, f2, f3, f4, f5, f6);
    } else if constexpr (count == 7) {
        auto& [f1, f2, f3, f4, f5, f6, f7] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7);
    } else if constexpr (count == 8) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8);
    } else if constexpr (count == 9) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9);
    } else if constexpr (count == 10) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10);
    } else if constexpr (count == 11) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11);
    } else if constexpr (count == 12) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12);
    } else if constexpr (count == 13) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13);
    } else if constexpr (count == 14) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14);
    } else if constexpr (count == 15) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15);
    } else if constexpr (count == 16) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16);
    } else if constexpr (count == 17) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17);
    } else if constexpr (count == 18) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17, f18] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17, f18);
    } else if constexpr (count == 19) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17, f18, f19] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17, f18, f19);
    } else if constexpr (count == 20) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17, f18, f19, f20] =
            record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17, f18, f19,
                     f20);
    } else if constexpr (count == 21) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17, f18, f19, f20,
               f21] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17, f18, f19,
                     f20, f21);
    } else if constexpr (count == 22) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17, f18, f19, f20, f21,
               f22] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17, f18, f19,
                     f20, f21, f22);
    } else if constexpr (count == 23) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17, f18, f19, f20, f21,
               f22, f23] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17, f18, f19,
                     f20, f21, f22, f23);
    } else if constexpr (count == 24) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17, f18, f19, f20, f21,
               f22, f23, f24] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17, f18, f19,
                     f20, f21, f22, f23, f24);
    } else if constexpr (count == 25) {
        auto& [f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17, f18, f19, f20, f21,
               f22, f23, f24, f25] = record;
        return visit(f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, f13, f14, f15, f16, f17, f18, f19,
                     f20, f21, f22, f23, f24, f25);
    }
}

namespace detail {

// Gives the record a fixed place within a variable, so that each of its fields has an address that
// is a constant expression.
template <class Record>
struct Sample {
    Record record;
};
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wundefined-var-template"
#pragma clang diagnostic ignored "-Wundefined-internal"
// Never defined: the compiler only writes down the names of its fields.
template <class Record>
extern const Sample<Record> sample;

}  // namespace detail

// The names in order of declaration: entry i belongs to the i-th argument that withFields() passes
// on.
template <class Record>
inline constexpr auto fieldNames = []<size_t... i>(std::index_sequence<i...>) {
    // Only addresses are taken and no field is read, which is why the sample needs no definition.
    // The addresses must be constants, because they serve as template arguments next.
    constexpr auto fields =
        withFields(detail::sample<Record>.record, [](auto&... field) { return std::tuple(&field...); });
    // The written form of such a pointer ends with the path to the field. lastName() keeps what
    // follows the last dot and drops one underscore at the end, so a field `default_` is listed as
    // "default".
    return std::array{detail::lastName(detail::written<std::get<i>(fields)>())...};
}(std::make_index_sequence<detail::fieldCount<Record>()>());
#pragma clang diagnostic pop

// The equality of a record that is known by one of its fields:
//
//     friend bool operator==(const Player& a, const Player& b) { return equalBy(&Player::id, a, b); }
//
// saysTheSame() compares the others, too.
template <class Record, class Field>
bool equalBy(Field Record::* field, const Record& a, const Record& b) {
    // Different keys settle the matter in both modes, and equal keys settle it unless
    // saysTheSame() is at work. Two players with id 7 and different names are equal here under ==,
    // but go on to the full comparison under saysTheSame().
    if (!(a.*field == b.*field) || !detail::comparesAll) return a.*field == b.*field;
    // The two calls are nested so that the fields of both records are in reach at once and can be
    // compared pair by pair. The flag is still set meanwhile, so fields that are themselves
    // records using equalBy() are compared in full as well.
    return withFields(a, [&](const auto&... ofA) {
        return withFields(b, [&](const auto&... ofB) { return ((ofA == ofB) && ...); });
    });
}

}  // namespace platform
