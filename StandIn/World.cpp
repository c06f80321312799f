/*
 * Sends each request to the part of the world that handles its path, and puts the world on the
 * in-memory network when it is constructed. GraphQL and payment pages go to the backend, uploads
 * and pictures are kept in files, and whatever is left goes to the identity service.
 */
#include "StandIn/World.hpp"

#include <ctime>

#include "Platform/Storage/Bundle.hpp"
#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Drawing/Picture.hpp"
#include "Platform/UI/Drawing/Surface.hpp"
#include "Platform/Values/URL.hpp"

namespace standin {

// The drawing of that name among the resources, as apps get their pictures from the web: /welcome.png
static std::optional<std::string> photo(const std::string& path) {
    const std::filesystem::path name = path;
    if (name.extension() != ".png") return std::nullopt;
    // Only the file's name counts, without its folders: /a/welcome.png is drawn from
    // StandIn/welcome.svg.
    auto drawing = Picture::load(resourceFolder() / "StandIn" / name.stem().concat(".svg"));
    if (!drawing) return std::nullopt;
    const Rect frame({}, drawing->size());
    Canvas canvas(frame);
    canvas.picture(drawing, frame);
    Surface pixels(frame.size(), 2);
    pixels.show(canvas.finish());
    return pixels.png();
}

// As each web server tells it: "Fri, 01 Jan 2027 10:58:54 GMT".
static std::string timeHeader(Date date) {
    const auto seconds = std::time_t(date.since1970());
    std::tm parts = {};
    char text[64];
    // strftime returns the number of characters written, which becomes the string's length.
    return {text, std::strftime(text, sizeof text, "%a, %d %b %Y %H:%M:%S GMT", gmtime_r(&seconds, &parts))};
}

World::World() {
    network->add(host, *this);
    useNetwork(network);
    backend.on({"CreatePresignedUploadPost"}, [this](const Call&) {
        return JSON::object({{"create_presigned_upload_post",
                              JSON::object({{"url", backend.address + "/uploads/" + newId()}})}});
    });
}

Answer World::answer(const HTTPRequest& request) {
    std::string path = URL::parse(request.url).value().path();
    if (path == "/v1/graphql") {
        Answer answer = backend.answer(request);
        // Taken from the backend's clock, so the header agrees with the time by which the backend
        // works.
        answer.response.headers["Date"] = timeHeader(backend.now());
        return answer;
    }
    if (path.starts_with("/pay/")) return {.response = backend.pages.answer(request)};
    if (request.method == "PUT" && path.starts_with("/uploads/")) {
        auto type = request.headers.find("Content-Type");
        // A second upload to the same path replaces the first. Without a Content-Type the header
        // is kept empty.
        files[path] = {.headers = {{"Content-Type", type == request.headers.end() ? "" : type->second}},
                       .body = request.body};
        return {};
    }
    // Stored files come before drawings, so a drawing is rendered once and then served from files.
    if (auto file = files.find(path); file != files.end()) return {.response = file->second};
    if (auto picture = photo(path))
        return {.response = files[path] = {.headers = {{"Content-Type", "image/png"}}, .body = *picture}};
    return identity.answer(request);
}

}  // namespace standin
