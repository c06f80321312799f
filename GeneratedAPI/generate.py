"""Writes the typed C++ of the GraphQL API.

The schema and every document are checked against each other first; a fault stops the build with its place.
Usage: generate.py <folder of the sources> <folder for the C++>
"""

import os
import re
import sys
from collections import OrderedDict

from graphql import build_ast_schema, parse, validate
from graphql.error import GraphQLSyntaxError
from graphql.language import ast
from graphql.validation.rules import NoUnusedFragments, specified_rules

KEYWORDS = {"auto", "default", "delete", "friend", "new", "operator", "private", "protected", "public", "switch"}
KINDS = {"query": "Query", "mutation": "Mutation", "subscription": "Subscription"}
SCALARS = {  # the C++ type, and how an answer's value is checked
    "String": ("std::string", "text"),
    "uuid": ("std::string", "text"),
    "citext": ("std::string", "text"),
    "bigint": ("std::string", "text"),
    "inet": ("std::string", "text"),
    "geometry": ("std::string", "text"),
    "Int": ("int64_t", "integer"),
    "Float": ("double", "real"),
    "float8": ("double", "real"),
    "Boolean": ("bool", "boolean"),
    "numeric": ("Decimal", "decimal"),
    "timestamptz": ("Date", "date"),
    "timestamp": ("Date", "date"),
    "jsonb": ("Jsonb", "json"),
    "geography": ("Geography", "geography"),
}


def fail(place, message):
    sys.exit(f"{place}: error: {message}")


# Names


def capitalised(name):
    return name[0].upper() + name[1:]


def lower_first(name):
    return name[0].lower() + name[1:]


def type_name(name):
    """Two underscores in a row are reserved in C++."""
    return capitalised(re.sub("__+", "_", name))


def joined(name):
    """created_at is createdAt, c2c_transaction is c2CTransaction: a letter after an underscore or a digit becomes a
    capital."""
    words = [re.sub(r"(^|\d)([a-z])", lambda m: m[1] + m[2].upper(), word.lower()) or "_" for word in name.split("_")]
    return lower_first("".join(words))


def camel_case(key):
    body = key.lstrip("_")
    return key[: len(key) - len(body)] + (joined(body) if "_" in body else lower_first(body))


def member_name(key):
    name = camel_case(key)
    return name + "_" if name in KEYWORDS else name


def case_name(raw):
    name = joined(raw) if "_" in raw else raw.lower() if raw.isupper() else lower_first(raw)
    return name + "_" if name in KEYWORDS else name


def view_name(key, shape):
    """The elements of a list are named in the singular: categories are each a Category."""
    if shape.list and key.endswith("ies"):
        key = key[:-3] + "y"
    elif shape.list and key.endswith("s"):
        key = key[:-1]
    return type_name(key)


def response_key(field):
    return (field.alias or field.name).value


def included(header):
    return f'"GeneratedAPI/{header}.hpp"'


def quoted(text):
    return f'R"~({text})~"' if '"' in text else f'"{text}"'


# The sources


def definitions_in(text, file, first_line=1):
    try:
        return parse(text).definitions
    except GraphQLSyntaxError as error:
        place, reason = error.locations[0], error.message.split(") ", 1)[1].splitlines()[0]
        fail(f"{file}:{first_line + place.line - 1}:{place.column}", reason)


class Sources:
    """Each line of the two files of documents is one definition, and the very text that is sent: no formatter may
    touch them."""

    def __init__(self, folder):
        self.folder = folder
        definitions = definitions_in(self.read("schema.graphqls"), "schema.graphqls")
        self.types = OrderedDict((d.name.value, d) for d in definitions if not isinstance(d, ast.SchemaDefinition))
        self.texts = {}
        self.fragments = self.documents("fragments.graphql")
        self.operations = self.documents("operations.graphql")
        self.check(definitions + definitions_in(self.read("literals.graphqls"), "literals.graphqls"))

    def read(self, name):
        with open(os.path.join(self.folder, name), encoding="utf-8") as file:
            return file.read()

    def documents(self, file):
        documents = OrderedDict()
        for number, text in enumerate(self.read(file).splitlines(), 1):
            (definition,) = definitions_in(text, file, number)
            documents[definition.name.value] = definition
            self.texts[definition.name.value] = text
        return documents

    def check(self, definitions):
        """Every document must be valid against the schema, literals included."""
        for scalar in self.of_kind(ast.ScalarTypeDefinition):
            if scalar.name.value not in SCALARS:
                fail("schema.graphqls", f"SCALARS has no C++ type for {scalar.name.value}")
        try:
            schema = build_ast_schema(ast.Document(definitions))
        except Exception as error:  # a type that isn't there; the library has no class of its own for it
            fail("schema.graphqls", error)
        rules = [rule for rule in specified_rules if rule is not NoUnusedFragments]
        errors = validate(schema, parse("\n".join(self.texts.values())), rules)
        for error in errors:
            line, file = error.locations[0].line, "fragments.graphql"
            if line > len(self.fragments):
                line, file = line - len(self.fragments), "operations.graphql"
            print(f"{file}:{line}:{error.locations[0].column}: error: {error.message}", file=sys.stderr)
        if errors:
            sys.exit(1)

    def of_kind(self, kind):
        return (d for d in self.types.values() if isinstance(d, kind))

    def fields(self, type_name):
        return {field.name.value: field for field in self.types[type_name].fields}

    def reached_fragments(self, definition):
        """Sorted by name, with those that fragments spread themselves."""
        reached, waiting = set(), [definition.selection_set]
        while waiting:
            for selection in waiting.pop().selections:
                if isinstance(selection, ast.FragmentSpread):
                    name = selection.name.value
                    if name not in reached:
                        reached.add(name)
                        waiting.append(self.fragments[name].selection_set)
                elif selection.selection_set:
                    waiting.append(selection.selection_set)
        return sorted(reached)


class Shape:
    """A GraphQL type reference: a named type with its list and what may be null."""

    def __init__(self, reference):
        self.text = written(reference)
        self.required = isinstance(reference, ast.NonNullType)
        inner = reference.type if self.required else reference
        self.list = isinstance(inner, ast.ListType)
        if self.list:
            inner = inner.type
        self.element_required = isinstance(inner, ast.NonNullType)
        if self.element_required:
            inner = inner.type
        self.name = inner.name.value

    def listed(self, element):
        if not self.list:
            return element
        return f"std::vector<{element}>" if self.element_required else f"std::vector<std::optional<{element}>>"


def written(reference):
    if isinstance(reference, ast.NonNullType):
        return written(reference.type) + "!"
    if isinstance(reference, ast.ListType):
        return f"[{written(reference.type)}]"
    return reference.name.value


class Generator:
    def __init__(self, sources, folder):
        self.sources = sources
        self.folder = folder
        self.enums = {d.name.value for d in sources.of_kind(ast.EnumTypeDefinition)}
        self.names = set()

    def declare(self, name, names=None):
        names = self.names if names is None else names
        if name in names:
            fail("schema", f"two things would be called {name}")
        names.add(name)
        return name

    def write(self, name, text):
        """A file that stays the same keeps its time, so nothing is compiled anew."""
        path = os.path.join(self.folder, name)
        text = "// Written by generate.py. GeneratedAPI/Runtime/Operation.hpp shows the use.\n" + text
        if os.path.exists(path):
            with open(path, encoding="utf-8") as file:
                if file.read() == text:
                    return
        with open(path, "w", encoding="utf-8") as file:
            file.write(text)

    def header(self, name, includes, body):
        lines = "".join(f"#include {i}\n" for i in includes)
        self.write(name, f"#pragma once\n\n{lines}\nnamespace GraphSchema {{\n\n{body}\n}}  // namespace GraphSchema\n")

    def source(self, name, headers, body):
        lines = "".join(f"#include {included(header)}\n" for header in headers)
        self.write(name, f"{lines}\nnamespace GraphSchema {{\n\n{body}\n}}  // namespace GraphSchema\n")

    def value_type(self, shape, scope=""):
        if shape.name in self.enums:
            element = f"SchemaEnumValue<{type_name(shape.name)}>"
        elif shape.name in SCALARS:
            element = SCALARS[shape.name][0]
        else:
            element = scope + type_name(shape.name)
        return shape.listed(element)

    # Enums

    def write_enums(self):
        header, source = [], []
        for definition in self.sources.of_kind(ast.EnumTypeDefinition):
            name = self.declare(type_name(definition.name.value))
            raw_values = [value.name.value for value in definition.values]
            cases = set()
            listed = ", ".join(self.declare(case_name(raw), cases) for raw in raw_values)
            header.append(f"enum class {name} : uint8_t {{ {listed} }};\nstd::span<const std::string_view> rawValues({name});\n")
            texts = ", ".join(f'"{raw}"' for raw in raw_values)
            source.append(
                f"std::span<const std::string_view> rawValues({name}) {{\n"
                f"    static constexpr std::string_view texts[] = {{{texts}}};\n    return texts;\n}}\n"
            )
        self.header("Enums.hpp", [included("Runtime/SchemaEnumValue")], "\n".join(header))
        self.source("Enums.cpp", ["Enums"], "\n".join(source))

    # Inputs

    def write_inputs(self):
        """What actions take are plain structs. Filters and inserts of tables refer to each other in circles and
        are hardly ever built, so they share one class and differ by their fields' names only."""
        actions, tables = OrderedDict(), OrderedDict()
        for definition in self.sources.of_kind(ast.InputObjectTypeDefinition):
            name = definition.name.value
            of_table = name[0].islower() or name.endswith("_comparison_exp")
            (tables if of_table else actions)[self.declare(type_name(name))] = definition

        header, source = OrderedDict(), []

        def write_action(name):
            fields = [(field.name.value, Shape(field.type)) for field in actions[name].fields]
            for _, shape in fields:
                if shape.name in actions and shape.name not in header:
                    write_action(shape.name)
            header[name] = (
                f"struct {name} {{\n{self.members(fields)}\n    JSON toJSON() const;\n"
                f"    friend bool operator==(const {name}&, const {name}&) = default;\n}};\n"
            )
            source.append(f"JSON {name}::toJSON() const {{ return {self.encoded(fields)}; }}\n")

        for name in actions:
            if name not in header:
                write_action(name)
        forward = "".join(f"struct {name};\n" for name in tables)
        aliases = "".join(f"using {name} = TableInput<fields::{name}>;\n" for name in tables)
        self.header(
            "Inputs.hpp",
            [included("Enums"), included("Runtime/Scalars"), included("Runtime/TableInput")],
            f"namespace fields {{\n{forward}}}\n{aliases}\n" + "\n".join(header.values()),
        )
        self.source("Inputs.cpp", ["Inputs"], "\n".join(source))
        structs = "\n".join(self.field_names(name, definition) for name, definition in tables.items())
        self.header("TableInputs.hpp", [included("Inputs")], f"namespace fields {{\n\n{structs}\n}}\n")

    def field_names(self, name, definition):
        names, lines = set(), []
        for field in definition.fields:
            key, shape = field.name.value, Shape(field.type)
            value = self.value_type(shape, "GraphSchema::")  # without it, another input's list of field names is meant
            if field.default_value:  # may be left out, but not be null
                value = f"std::optional<{value}>"
            elif not shape.required:
                value = f"NullableInput<{value}>"
            lines.append(f'    static constexpr Field<{name}, {value}> {self.declare(member_name(key), names)}{{"{key}"}};\n')
        return f"struct {name} {{\n{''.join(lines)}}};\n"

    def members(self, fields):
        names, lines = {"variables", "operation", "toJSON", "Data"}, []
        for key, shape in fields:
            value, name = self.value_type(shape), self.declare(member_name(key), names)
            lines.append(f"    {value} {name};\n" if shape.required else f"    NullableInput<{value}> {name} = {{}};\n")
        return "".join(lines)

    @staticmethod
    def encoded(fields):
        pairs = ", ".join(f'field("{key}", {member_name(key)})' for key, _ in fields)
        return f"JSON::object({{{pairs}}})"

    # Views

    def view(self, name, path, type_on, selection_set, indent, source):
        """A class for what one selection reads. One that spreads a fragment inherits the fragment's view; one that
        selects nothing else is just another name for it."""
        own = OrderedDict()
        spreads = []
        for selection in selection_set.selections:
            if isinstance(selection, ast.FragmentSpread):
                spreads.append(selection.name.value)
            elif selection.name.value != "__typename":
                own.setdefault(response_key(selection), selection)
        if len(spreads) > 1:
            fail(path, "a selection can spread one fragment only")
        if spreads and not own:
            return f"{'    ' * indent}using {name} = {spreads[0]};\n"

        nested, accessors, names = [], [], {"data", "selection", "fragment", name}
        for key, selection in own.items():
            shape = Shape(self.sources.fields(type_on)[selection.name.value].type)
            if selection.selection_set:
                object_name = self.declare(view_name(key, shape), names)
                object_path = f"{path}::{object_name}"
                nested.append(self.view(object_name, object_path, shape.name, selection.selection_set, indent + 1, source))
                value = shape.listed(object_name)
            else:
                value = self.value_type(shape)
            if not shape.required:
                value = f"std::optional<{value}>"
            accessor = self.declare(member_name(key), names)
            accessors.append(f"{value} {accessor}() const;")
            source.append(f'auto {path}::{accessor}() const -> {value} {{ return read<{value}>("{key}"); }}\n')

        table = path.replace("::", "_") + "_fields"
        fields = "".join(f"    {field},\n" for _, field in sorted(self.selected(path, type_on, selection_set).items()))
        typed = any(isinstance(s, ast.Field) and s.name.value == "__typename" for s in selection_set.selections)
        source.append(
            f"static constexpr Selection::Field {table}[] = {{\n{fields}}};\n"
            f'constinit const Selection {path}::selection{{"{type_on if typed else ""}", {table}}};\n\n'
        )
        base = spreads[0] if spreads else "View"
        members = [f"using {base}::{base};"], accessors, ["static const Selection selection;"]
        if path in self.sources.fragments:
            members[2].append("static const Fragment fragment;")
        first, middle, last = ("".join(f"{'    ' * (indent + 1)}{line}\n" for line in lines) for lines in members)
        space = "    " * indent
        return f"{space}class {name} : public {base} {{\n{space} public:\n{first}{''.join(nested)}{middle}{last}{space}}};\n"

    def selected(self, path, type_on, selection_set):
        """Response key to table entry, those of the spread fragment included."""
        table = {}
        for selection in selection_set.selections:
            if isinstance(selection, ast.FragmentSpread):
                name = selection.name.value
                inherited = self.selected(name, type_on, self.sources.fragments[name].selection_set)
                if inherited.keys() & table.keys():
                    fail(path, f"selects what {name} selects too")
                table.update(inherited)
                continue
            field, key = selection.name.value, response_key(selection)
            if field == "__typename":
                continue
            shape = Shape(self.sources.fields(type_on)[field].type)
            kind = "enumeration" if shape.name in self.enums else SCALARS.get(shape.name, (None, "object"))[1]
            flags = ", ".join(str(f).lower() for f in (shape.required, shape.list, shape.element_required))
            entry = f'{{"{key}", "{field}", Selection::Kind::{kind}, {flags}'
            if selection.selection_set:
                entry += f", &{path}::{view_name(key, shape)}::selection"
            table[key] = entry + "}"
        return table

    def spread(self, definition):
        """The headers of the fragments that a document itself names."""
        named, waiting = set(), [definition.selection_set]
        while waiting:
            for selection in waiting.pop().selections:
                if isinstance(selection, ast.FragmentSpread):
                    named.add(selection.name.value)
                elif selection.selection_set:
                    waiting.append(selection.selection_set)
        return [included(name) for name in sorted(named)]

    def write_views(self):
        source, done = [], set()

        def write(name):
            if name in done:
                return
            done.add(name)
            definition = self.sources.fragments[name]
            for other in self.sources.reached_fragments(definition):
                write(other)
            self.declare(name)
            view = self.view(name, name, definition.type_condition.name.value, definition.selection_set, 0, source)
            self.header(f"{name}.hpp", [included("Enums"), included("Runtime/View"), *self.spread(definition)], view)
            source.append(f'constinit const Fragment {name}::fragment{{"{name}", {quoted(self.sources.texts[name])}}};\n\n')

        for name in self.sources.fragments:
            write(name)
        self.source("Views.cpp", self.sources.fragments, "".join(source))

    # Operations

    def write_operations(self):
        sources, names, listed = {kind: [] for kind in KINDS}, {kind: [] for kind in KINDS}, []
        for name, definition in self.sources.operations.items():
            kind = definition.operation
            type_on = f"{kind}_root"
            operation = self.declare(name if name.endswith(KINDS[kind]) else name + KINDS[kind])
            source = sources[kind]
            variables = [
                (variable.variable.name.value, Shape(variable.type)) for variable in definition.variable_definitions or []
            ]
            data = self.view("Data", f"{operation}::Data", type_on, definition.selection_set, 1, source)
            members = self.members(variables)
            names[kind].append(operation)
            self.header(
                f"{operation}.hpp",
                [included("Inputs"), included("Runtime/Operation"), included("Runtime/View"), *self.spread(definition)],
                f"struct {operation} {{\n{members}\n{data}\n    JSON variables() const;\n"
                f"    friend bool operator==(const {operation}&, const {operation}&) = default;\n"
                "    static const Operation operation;\n};\n",
            )
            source.append(
                f"JSON {operation}::variables() const {{ return {self.encoded(variables) if variables else 'nullptr'}; }}\n"
            )
            lists = []
            for what, kind_of, entries in (
                ("fragments", "Fragment* const", [f"&{f}::fragment" for f in self.sources.reached_fragments(definition)]),
                ("variables", "Operation::Variable", [f'{{"{key}", "{shape.text}"}}' for key, shape in variables]),
            ):
                if entries:
                    source.append(f"static constexpr const {kind_of} {operation}_{what}[] = {{{', '.join(entries)}}};\n")
                lists.append(f"{operation}_{what}" if entries else "{}")
            source.append(
                f'constinit const Operation {operation}::operation{{"{name}", Operation::Kind::{kind},\n'
                f"    {quoted(self.sources.texts[name])},\n    {', '.join(lists)}, &Data::selection}};\n\n"
            )
            listed.append(f"        &{operation}::operation,\n")
        files = {"query": "Queries.cpp", "mutation": "Mutations.cpp", "subscription": "Subscriptions.cpp"}
        for kind, source in sources.items():
            self.source(files[kind], names[kind], "".join(source))
        self.write_schema(listed, [name for kind in KINDS for name in names[kind]])

    def write_schema(self, operations, names):
        """What a server looks up: all operations, and the types of variables and answers."""
        source, types = [], []
        kinds = {
            ast.ObjectTypeDefinition: "object",
            ast.InputObjectTypeDefinition: "input",
            ast.EnumTypeDefinition: "enumeration",
        }
        for definition in sorted(self.sources.of_kind(tuple(kinds)), key=lambda d: d.name.value):
            name, kind = definition.name.value, kinds[type(definition)]
            if kind == "enumeration":
                members = [(value.name.value, "") for value in definition.values]
            elif kind == "object":
                members = [(field.name.value, written(field.type)) for field in definition.fields]
            else:  # what has a default may be left out
                members = [
                    (field.name.value, written(field.type).rstrip("!" if field.default_value else ""))
                    for field in definition.fields
                ]
            listed = ", ".join(f'{{"{member}", "{type_of}"}}' for member, type_of in members)
            source.append(f"static constexpr Operation::Variable {type_name(name)}_members[] = {{{listed}}};\n")
            types.append(f'        {{"{name}", SchemaType::Kind::{kind}, {type_name(name)}_members}},\n')
        for result, function, entries in (
            ("SchemaType", "allTypes", types),
            ("Operation* const", "allOperations", operations),
        ):
            source.append(
                f"\nstd::span<const {result}> {function}() {{\n    static constexpr const {result} all[] = {{\n"
                f"{''.join(entries)}    }};\n    return all;\n}}\n"
            )
        self.source("Schema.cpp", ["Runtime/Schema", *names], "".join(source))


def main():
    generator = Generator(Sources(sys.argv[1]), sys.argv[2])
    generator.write_enums()
    generator.write_inputs()
    generator.write_views()
    generator.write_operations()


main()
