#include "engine/window/CardDisplay.h"

#include "engine/drawing/Texture.h"

#include <SDL.h>
#include <SDL_opengl.h>
#include <stdexcept>

namespace engine {

/// The graphics card's copy of a sheet. Destroyed with its renderer or with its sheet, whichever ends first.
struct TextureSheet::OnCard {
    OnCard(const std::shared_ptr<SDL_Renderer>& renderer, glm::ivec2 size)
        : renderer(renderer),
          texture(SDL_CreateTexture(renderer.get(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, size.x, size.y)) {
        if (texture == nullptr) throw std::runtime_error(SDL_GetError());
        SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    }
    ~OnCard() {
        if (!renderer.expired()) SDL_DestroyTexture(texture);
    }
    OnCard(const OnCard&) = delete;

    std::weak_ptr<SDL_Renderer> renderer;
    SDL_Texture* texture;
};

namespace {

SDL_Texture* Upload(TextureSheet& sheet, const std::shared_ptr<SDL_Renderer>& renderer) {
    const Bitmap& bitmap = sheet.bitmap;
    if (!sheet.onCard || sheet.onCard->renderer.lock() != renderer) {
        sheet.onCard = std::make_shared<TextureSheet::OnCard>(renderer, bitmap.Size());
        sheet.changedFrom = {0, 0};
        sheet.changedTo = bitmap.Size();
    }
    if (sheet.changedFrom != sheet.changedTo) {
        const glm::ivec2 from = sheet.changedFrom, size = sheet.changedTo - from;
        const SDL_Rect area{from.x, from.y, size.x, size.y};
        SDL_UpdateTexture(sheet.onCard->texture, &area, &bitmap.At(from.x, from.y),
                          bitmap.Size().x * int(sizeof(Pixel)));
        sheet.changedFrom = sheet.changedTo;
    }
    return sheet.onCard->texture;
}

} // namespace

CardDisplay::CardDisplay(SDL_Window* window) {
    constexpr Uint32 wishes = SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC;
    SDL_Renderer* created = SDL_CreateRenderer(window, -1, wishes);
    if (created == nullptr) created = SDL_CreateRenderer(window, -1, 0); // any renderer is better than none
    if (created == nullptr) throw std::runtime_error(SDL_GetError());
    renderer.reset(created, &SDL_DestroyRenderer);
}

glm::ivec2 CardDisplay::Size() const {
    glm::ivec2 size(0);
    SDL_GetRendererOutputSize(renderer.get(), &size.x, &size.y);
    return size;
}

const char* CardDisplay::Name() const {
    SDL_RendererInfo info{.name = ""};
    SDL_GetRendererInfo(renderer.get(), &info);
    return info.name;
}

bool CardDisplay::IsImitated() const {
    const auto ask = reinterpret_cast<decltype(&glGetString)>(SDL_GL_GetProcAddress("glGetString"));
    const auto* device = ask != nullptr ? reinterpret_cast<const char*>(ask(GL_RENDERER)) : nullptr;
    if (device == nullptr) return Name() == std::string_view("software");
    return std::string_view(device).find("llvmpipe") != std::string_view::npos;
}

void CardDisplay::Clear(const Color& color) {
    Vertex filled;
    filled.SetColor(color);
    SDL_SetRenderDrawColor(renderer.get(), filled.r, filled.g, filled.b, 255);
    SDL_RenderClear(renderer.get());
}

void CardDisplay::Draw(const Batch& batch) {
    const SDL_Rect clip{batch.clip.from.x, batch.clip.from.y, batch.clip.Size().x, batch.clip.Size().y};
    SDL_RenderSetClipRect(renderer.get(), &clip);
    const SDL_BlendMode blend = batch.blend == Blend::Add ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
    SDL_Texture* texture = batch.sheet != nullptr ? Upload(*batch.sheet, renderer) : nullptr;
    if (texture != nullptr) SDL_SetTextureBlendMode(texture, blend);
    else SDL_SetRenderDrawBlendMode(renderer.get(), blend);

    const Vertex& first = batch.vertices.front();
    constexpr int stride = sizeof(Vertex);
    SDL_RenderGeometryRaw(renderer.get(), texture, &first.position.x, stride,
                          reinterpret_cast<const SDL_Color*>(&first.r), stride, &first.uv.x, stride,
                          static_cast<int>(batch.vertices.size()), batch.indices.data(),
                          static_cast<int>(batch.indices.size()), sizeof(int));
}

void CardDisplay::Show(const Frame& frame, const FrameCells&) {
    const bool isStretched = frame.Size() != Size();
    if (isStretched && smallerSize != frame.Size()) {
        SDL_Texture* made = SDL_CreateTexture(renderer.get(), SDL_PIXELFORMAT_XRGB8888, SDL_TEXTUREACCESS_TARGET,
                                              frame.Size().x, frame.Size().y);
        if (made == nullptr) throw std::runtime_error(SDL_GetError());
        SDL_SetTextureScaleMode(made, SDL_ScaleModeLinear);
        smaller.reset(made, &SDL_DestroyTexture);
        smallerSize = frame.Size();
    }
    if (isStretched) SDL_SetRenderTarget(renderer.get(), smaller.get());
    frame.DrawOnto(*this); // draw everything, since the card loses a frame's content once it is shown
    if (isStretched) {
        SDL_SetRenderTarget(renderer.get(), nullptr);
        SDL_RenderSetClipRect(renderer.get(), nullptr);
        SDL_RenderCopy(renderer.get(), smaller.get(), nullptr, nullptr);
    }
    SDL_RenderPresent(renderer.get());
}

} // namespace engine
