/*
 * Draws one reference frame in two ways on the same in-memory surface: straight through Skia as
 * the baseline, and through the engine's host and renderer. SetUp builds both forms and adds the
 * scene to the host once, so none of that is timed, and CleanUp disposes what SetUp made.
 */
using System.Diagnostics.CodeAnalysis;
using BenchmarkDotNet.Attributes;
using Fernhollow.Engine.Drawing;
using Fernhollow.Testing;
using SkiaSharp;

namespace Fernhollow.Benchmarks.Drawing;

/// <summary>What the engine adds to a frame, on Skia's software surface. The aim is at most 1.15 times, and no allocation.</summary>
[MemoryDiagnoser]
[SuppressMessage("Design", "CA1001", Justification = "The global clean-up disposes it.")]
public class FrameBenchmarks
{
    private TestHost _host = null!;
    private ReferenceFrame _frame = null!;
    private Renderer _renderer = null!;
    private SKSurface _surface = null!;

    [GlobalSetup]
    public void SetUp()
    {
        _host = new TestHost();
        (_frame, _renderer) = (new ReferenceFrame(), new Renderer());
        _surface = SKSurface.Create(new SKImageInfo(ReferenceFrame.Width, ReferenceFrame.Height));
        _host.Add(_frame.BuildScene());
    }

    [GlobalCleanup]
    public void CleanUp() => Array.ForEach<IDisposable>([_surface, _renderer, _frame, _host], owned => owned.Dispose());

    [Benchmark(Baseline = true)]
    public void StraightOnTheCanvas() => _frame.DrawStraight(_surface.Canvas);

    [Benchmark]
    public void ThroughTheEngine()
    {
        // The tick is timed together with the drawing, so the ratio to the baseline covers both.
        _host.Host.Tick();
        _renderer.Draw(_host.Host, _surface.Canvas);
    }
}
