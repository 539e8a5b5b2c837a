using BenchmarkDotNet.Attributes;
using Fernhollow.Engine.Controls;
using Fernhollow.Engine.Drawing;
using Fernhollow.Engine.Layout;
using Fernhollow.Engine.Scenes;
using Fernhollow.Engine.Text;
using Fernhollow.Testing;

namespace Fernhollow.Benchmarks;

/// <summary>A frame of scrolling, with refilling and layout, must cost the same however long the list is.</summary>
[MemoryDiagnoser]
public class ScrollingBenchmarks
{
    private const float RowHeight = 160, UnitsPerFrame = 53;

    private TestHost? _host;
    private RecyclingList<ListRow>? _list;

    [Params(100, 10_000)]
    public int Rows { get; set; }

    [Benchmark]
    public void ScrollOneFrame()
    {
        // The host belongs to the thread that made it, which need not be the one that runs a set-up method.
        _host ??= new TestHost();
        _list ??= CreateList(_host);
        _list.ScrollTo((_list.Offset + UnitsPerFrame) % _list.Range);
        _host.Step();
    }

    [GlobalCleanup]
    public void Stop()
    {
        _host?.Dispose();
        (_host, _list) = (null, null);
    }

    private RecyclingList<ListRow> CreateList(TestHost host)
    {
        var list = host.Add(new RecyclingList<ListRow>(() => new ListRow(), RowHeight).Fill());
        list.Reload(Rows, (row, index) => row.Label.Text = $"Gardener {index:00000}");
        return list;
    }

    private sealed class ListRow : Row
    {
        public ListRow() => Children = [new ColorFill(Color.White).Fill(), Label.Grow(), new Button().Sized(300, 120)];

        public TextNode Label { get; } = new();
    }
}
