#!/usr/bin/env python3
"""Keeps the house in shape: a folder includes only what lies below it, and an action never captures by reference."""
import pathlib, re, sys

# What a host may see of the SDK: folders, and the pieces of the kit for screens of its own.
OPEN_TO_HOSTS = [
    "Platform",
    "CorvaneSDK/PublicClient",
    "CorvaneSDK/Core/Models",
    "CorvaneSDK/Core/Providers",
    "CorvaneSDK/Core/Components/Controls/AutoFillAddress.hpp",
    "CorvaneSDK/Core/Components/Controls/CheckBox.hpp",
    "CorvaneSDK/Core/Components/Controls/DatePickerWheel.hpp",
    "CorvaneSDK/Core/Components/Controls/OptionPickers.hpp",
    "CorvaneSDK/Core/Components/Controls/PickerWheel.hpp",
    "CorvaneSDK/Core/Components/Controls/Toggle.hpp",
    "CorvaneSDK/Core/Components/Images/Icons.hpp",
    "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp",
    "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp",
    "CorvaneSDK/Core/Components/Presentation/OptionSelector.hpp",
    "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp",
    "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp",
    "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp",
    "CorvaneSDK/Core/Components/Style/Dividers.hpp",
    "CorvaneSDK/Core/Components/Style/PreviewDevices.hpp",
    "CorvaneSDK/Core/Components/Style/Pulse.hpp",
]
# Each folder may include itself and the folders named behind it.
MAY_INCLUDE = {
    "Platform": [],
    "GeneratedAPI": ["Platform"],
    "Src": ["Platform"],
    "app": [*OPEN_TO_HOSTS, "Src"],
    "StandIn": ["Platform", "GeneratedAPI", "CorvaneSDK/Core/Providers"],
    "Programs/Hosts": OPEN_TO_HOSTS,
}
# The SDK's floors, from the ground up. Each may include itself and all below it; what it needs from above comes as a
# value, an interface or an event.
SDK_FLOORS = [
    ["CorvaneSDK/Core/Providers"],
    ["CorvaneSDK/Core/Models"],
    ["CorvaneSDK/Core/Surroundings"],
    ["CorvaneSDK/Authentication"],
    ["CorvaneSDK/APICore"],
    ["CorvaneSDK/Core/Services"],
    ["CorvaneSDK/Core/Components"],
    ["CorvaneSDK/Core/Screens", "CorvaneSDK/Games", "CorvaneSDK/Contests"],
    ["CorvaneSDK/PublicClient"],
]
below = ["Platform", "GeneratedAPI"]
for floor in SDK_FLOORS:
    MAY_INCLUDE |= {folder: [*floor, *below] for folder in floor}
    below += floor
# The contests of the older kind stay among themselves.
OPEN_ONLY_TO = {
    "CorvaneSDK/Contests/InPerson": ["CorvaneSDK/Contests/InPerson", "CorvaneSDK/Contests/ContestCard.cpp"],
    "CorvaneSDK/Core/Models/IRLContest.hpp": ["CorvaneSDK/Core/Models", "CorvaneSDK/Contests/InPerson"],
}
SCREENS = ("CorvaneSDK/Core/Components", "CorvaneSDK/Core/Screens", "CorvaneSDK/Games", "CorvaneSDK/Contests",
           "CorvaneSDK/PublicClient", "app")

def within(path, folder):
    return path == folder or path.startswith(folder + "/")

def allowed(path):
    if path in OPEN_TO_HOSTS or within(path, "CorvaneSDK/PublicClient") and path.endswith(".hpp"):
        return OPEN_TO_HOSTS
    for folder, others in MAY_INCLUDE.items():
        if within(path, folder):
            return [folder, *others]
    return []  # the folder has no place in the house yet

def is_open_to(path, header):
    return all(any(within(path, guest) for guest in guests)
               for place, guests in OPEN_ONLY_TO.items() if within(header, place))

def may_include(path, header):
    return any(within(header, each) for each in allowed(path)) and is_open_to(path, header)

problems = []
root = pathlib.Path(__file__).resolve().parent.parent
for folder in sorted({"CorvaneSDK" if within(name, "CorvaneSDK") else name for name in MAY_INCLUDE}):
    for file in sorted((root / folder).rglob("*.[ch]pp")):
        path = str(file.relative_to(root))
        for number, line in enumerate(file.read_text().splitlines(), 1):
            include = re.match(r'#include "([^"]+)"', line)
            if include and "/" in include[1] and not may_include(path, include[1]):
                problems.append(f'{path}:{number}: may not include "{include[1]}"')
            if path.startswith(SCREENS) and re.search(r"(onTap|onAppear|onDisappear|button|task|onChange)\(.*\[&\]", line):
                problems.append(f"{path}:{number}: this action outlives what [&] refers to")
print("\n".join(problems))
sys.exit(bool(problems))
