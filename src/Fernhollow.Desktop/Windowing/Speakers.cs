using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Fernhollow.Desktop.Windowing;

/// <summary>The default sound device, which asks for interleaved stereo samples on a thread of its own.</summary>
internal sealed unsafe class Speakers(SDL_AudioStream* stream, GCHandle render, int sampleRate) : IDisposable
{
    private const int Channels = 2, BlockFrames = 512;
    private const float LongestStallSeconds = 0.25f;

    /// <param name="render">Overwrites a block of samples.</param>
    /// <returns>Null when there is no device; the game then plays silently.</returns>
    public static Speakers? TryOpen(int sampleRate, Action<Span<float>> render)
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = Channels, freq = sampleRate };
        var handle = GCHandle.Alloc(render);
        var stream = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)
            ? SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(handle))
            : null;
        if (stream is null)
        {
            Log.Info($"Playing without sound: {SDL_GetError()}");
            handle.Free();
            return null;
        }

        SDL_ResumeAudioStreamDevice(stream);
        return new Speakers(stream, handle, sampleRate);
    }

    /// <summary>Keeps the sound going through work that stops every managed thread, as a full collection does.</summary>
    public void PlayThrough(Action stall)
    {
        // The device's thread would be stopped too as soon as it called back, so it gets its samples beforehand.
        SDL_SetAudioStreamGetCallback(stream, null, 0);
        Queue(render, stream, (int)(LongestStallSeconds * sampleRate) * Channels * sizeof(float));
        stall();
        SDL_SetAudioStreamGetCallback(stream, &Feed, GCHandle.ToIntPtr(render));
    }

    public void Dispose()
    {
        SDL_DestroyAudioStream(stream);
        render.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(nint handle, SDL_AudioStream* stream, int bytesWanted, int totalBytes) =>
        Queue(GCHandle.FromIntPtr(handle), stream, bytesWanted);

    private static void Queue(GCHandle handle, SDL_AudioStream* stream, int bytesWanted)
    {
        const int BlockSamples = BlockFrames * Channels, BlockBytes = BlockSamples * sizeof(float);
        var render = (Action<Span<float>>)handle.Target!;
        var block = stackalloc float[BlockSamples];
        for (; bytesWanted > 0; bytesWanted -= BlockBytes)
        {
            render(new Span<float>(block, BlockSamples));
            SDL_PutAudioStreamData(stream, (nint)block, BlockBytes);
        }
    }
}
