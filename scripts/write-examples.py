#!/usr/bin/env python3
"""Makes a source file of the code in headers' comments, so that the compiler reads it as a host would write it: with
nothing but those headers, a client and a screen's context. An example is a paragraph that begins with "//     "."""
import pathlib, re, sys

examples = []
for header in sys.argv[1:]:
    text = pathlib.Path(header).read_text()
    for example in re.finditer(r"(?<=\n//\n)//     \S.*\n(//     .*\n)*", text):
        line = text.count("\n", 0, example.start()) + 1
        code = example[0].replace("//     ", "        ")
        examples.append(f'\nAsync<> example{len(examples)}(std::shared_ptr<CorvaneClient> client, Context& context) {{\n'
                        f'    {{\n#line {line} "{header}"\n{code}    }}\n    co_return;\n}}\n')
print(*(f'#include "{header}"\n' for header in sys.argv[1:]), "\nusing namespace corvane;\n", *examples, sep="")
