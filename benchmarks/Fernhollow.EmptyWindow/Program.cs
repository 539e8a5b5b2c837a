// The yardstick for start-up and memory: a window like the game's, built like the game, that Skia only clears.
using Fernhollow.Desktop.Windowing;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

unsafe
{
    var size = new SKSizeI(1600, 900);
    SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
    OpenGlSurface.RequestFormat();
    var window = SDL_CreateWindow("Empty", size.Width, size.Height, SDL_WindowFlags.SDL_WINDOW_OPENGL);
    using var surface = OpenGlSurface.TryCreate(window) ?? throw new InvalidOperationException($"No OpenGL: {SDL_GetError()}");
    surface.CanvasOf(size).Clear(SKColors.Black);
    surface.Present();
    Console.WriteLine("first frame");
    Console.ReadLine();
}
