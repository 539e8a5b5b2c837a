/*
 * Pins the behaviour of small, mostly independent helpers: permutations, geometry, language codes,
 * guards, lazy values, timestamps, text, lists and loose JSON. The tests share no state and need
 * no host, so each can be read alone. Many of them fix the answer for edge cases such as a missing
 * separator, an unknown code or an index past the end.
 */
using System.Numerics;
using Fernhollow.Foundation.Extensions;
using Fernhollow.Foundation.Helpers;
using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.LooseJson;
using Fernhollow.Foundation.Mathematics;
using Fernhollow.Foundation.Validation;

namespace Fernhollow.Foundation.Tests.Helpers;

public class HelperTests
{
    [Fact]
    public void Every_permutation_visits_each_index_once()
    {
        for (var length = 1; length <= 30; length++)
        {
            for (var seed = 0; seed < 20; seed++)
            {
                var permutation = new Permutation(length, new RandomSequence(seed));
                // The sorted results equal 0 to length - 1 only if no index is repeated or left
                // out.
                Assert.Equal(Enumerable.Range(0, length), Enumerable.Range(0, length).Select(permutation.GetPermutatedIndex).Order());
            }
        }
    }

    /// <summary>
    /// The result is 1 inside, 0 on an edge or corner and -1 outside. The points (5, 0) and (-1, 4)
    /// lie on the extension of an edge but beyond its ends, where a test ray runs along that edge.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 1)]
    [InlineData(2, 0, 0)]
    [InlineData(4, 4, 0)]
    [InlineData(5, 0, -1)]
    [InlineData(-1, 4, -1)]
    public void A_point_is_inside_on_or_outside_a_polygon(float x, float y, int side) =>
        Assert.Equal(side, MathUtilities.JordanAlgorithm(new Vector2(x, y), [new(0, 0), new(4, 0), new(4, 4), new(0, 4)]));

    [Fact]
    public void Lines_cross_unless_skew_or_parallel_and_a_triangle_has_its_centroid()
    {
        // Each line is a point and a direction and runs both ways: the second starts at (3, 0, 5)
        // and meets the x axis 5 units behind its start.
        Assert.True(MathUtilities.LineLineIntersection(default, Vector3.UnitX, new(3, 0, 5), Vector3.UnitZ, out var point));
        Assert.Equal(new Vector3(3, 0, 0), point);
        // These two are skew, one unit apart; the pair after them is parallel.
        Assert.False(MathUtilities.LineLineIntersection(default, Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ, out _));
        Assert.False(MathUtilities.LineLineIntersection(default, Vector3.UnitX, Vector3.UnitY, Vector3.UnitX, out _));
        // Only x and z count: (0 + 3 + 0) / 3 = 1 and (0 + 0 + 6) / 3 = 2, while the height 9 is
        // ignored.
        Assert.Equal(new Vector2(1, 2), MathUtilities.GetCentroidIn2D([default, new(3, 9, 0), new(0, 0, 6)]));
    }

    [Theory]
    [InlineData("lt", "Lithuanian")]
    [InlineData("sr", "Serbian")]
    [InlineData("uz", "Uzbek")]
    [InlineData("az", "Azeri")]
    [InlineData("de-CH", "German")]
    public void Language_names_and_codes_lead_to_each_other(string code, string name)
    {
        Assert.Equal(name, TolvanLanguageTool.GetLanguageByCode(code));
        // The region is dropped, so de-CH comes back as DE, and the name is found whatever its
        // case.
        Assert.Equal(code[..2].ToUpperInvariant(), TolvanLanguageTool.GetCodeByLanguage(name.ToLowerInvariant()));
    }

    [Fact]
    public void Shared_and_unknown_language_codes_have_fixed_answers()
    {
        Assert.Equal(SystemLanguage.Chinese, LanguageHelper.GetSystemLanguageForCode("zh"));
        Assert.Equal(SystemLanguage.English, LanguageHelper.GetSystemLanguageForCode("en"));
        // The code br gives Portuguese here, although in ISO 639 it stands for Breton.
        Assert.Equal(SystemLanguage.Portuguese, TolvanLanguageHelper.GetSystemLanguageForCode("br"));
        // Languages without a code fall back to EN, as unknown codes fall back to English below.
        Assert.Equal("EN", LanguageHelper.GetLanguageCode(SystemLanguage.Hindi));
        Assert.Equal("English", TolvanLanguageTool.GetLanguageByCode("cy"));
    }

    [Fact]
    public void Guards_throw_and_validations_keep_the_first_failure()
    {
        // AtLeast and AtMost accept the bound itself; MoreThan and LessThan do not, as the next
        // two lines show.
        Guard.That(5, "n").AtLeast(5).AtMost(5).MoreThan(4).LessThan(6).SameAs(5).NotSameAs(4);
        Assert.Throws<ArgumentOutOfRangeException>("n", () => Guard.That(5, "n").MoreThan(5));
        Assert.Throws<ArgumentOutOfRangeException>("n", () => Guard.That(5, "n").LessThan(5));
        Assert.Throws<ArgumentException>(() => Guard.That<string?>(null, "text").NotNullOrEmpty());
        Assert.Throws<ArgumentException>(() => Guard.That(new HashSet<int>(), "set").NotEmpty());
        Assert.Throws<FileNotFoundException>(() => Guard.That(AppContext.BaseDirectory, "path").DirectoryExists().FileExists());
        // The value 3 fails both checks, and the message comes from the first. Validate keeps the
        // failure in Exception instead of throwing it.
        Assert.StartsWith("Value must be at least 5", Validate.That(3, "n").AtLeast(5).AtMost(1).Exception?.Message);
    }

    [Fact]
    public void A_lazy_value_runs_its_factory_once_even_when_that_reads_the_value()
    {
        var calls = 0;
        var lazy = default(ValueLazy<int>);
        // A default value has no factory to run.
        Assert.Throws<InvalidOperationException>(() => lazy.Value);

        lazy = ValueLazy<int>.FromFactory(() => ++calls);
        Assert.Equal((1, 1), (lazy.Value, lazy.Value));

        // The lambda captures the variable, so it reads the very value being computed. The factory
        // raises calls to 2 and then fails; the failure is kept, so the second read throws without
        // running it again.
        lazy = ValueLazy<int>.FromFactory(() => ++calls + lazy.Value);
        Assert.Contains("its own factory", Assert.Throws<Exception>(() => lazy.Value).InnerException?.Message);
        Assert.Throws<Exception>(() => lazy.Value);
        Assert.Equal(2, calls);
    }

    [Fact]
    public void Timestamps_drop_fractions_and_wrap_before_the_epoch()
    {
        Assert.Equal(1ul, ((UnixTimestamp)DateTime.UnixEpoch.AddSeconds(1.9)).Value);
        // One second before the epoch is -1, which wraps to 2^64 - 1.
        Assert.Equal(ulong.MaxValue, ((UnixTimestamp)DateTime.UnixEpoch.AddSeconds(-1)).Value);
        Assert.Equal(new DateTime(2001, 9, 9, 1, 46, 40), (DateTime)new UnixTimestamp(1_000_000_000));
    }

    [Fact]
    public void Texts_split_mask_and_come_back()
    {
        Assert.Equal(("a", "b=c"), "a=b=c".SplitOnceAt("="));
        Assert.Equal(("a=b", "c"), "a=b=c".SplitOnceAtLast("="));
        Assert.Throws<ArgumentException>(() => "abc".SplitOnceAt("="));
        // Reading stops at the first zero byte, so the 7 is ignored.
        Assert.Equal("A", new byte[] { 0x41, 0, 7 }.GetString());

        const string Text = "Grüße aus dem Garten 🌱";
        Assert.NotEqual(Text.GetBytes(), Text.Mask());
        // Masking twice must give the text back, including characters that take several bytes.
        Assert.Equal(Text, Text.Mask().Mask());
    }

    [Fact]
    public void Lists_are_searched_paired_and_reversed_in_place()
    {
        // Typed as IList so that the extension is called; List has a Reverse of its own.
        IList<int> list = [1, 3, 5, 7, 9, 11];
        // The missing 4 belongs at index 2, before 5, and the complement marks it as not found.
        Assert.Equal(~2, list.ToList().BinarySearchBy(4, number => number));
        Assert.Equal([(1, 3), (3, 5)], list.Take(3).Pairwise());
        // Turns the four items from index 1, so 3, 5, 7, 9 become 9, 7, 5, 3.
        list.Reverse(1, 4);
        Assert.Equal([1, 9, 7, 5, 3, 11], list);
        // Index 4 plus 3 items would end at 7, past the 6 in the list.
        Assert.Throws<ArgumentOutOfRangeException>("count", () => list.Reverse(4, 3));
    }

    [Fact]
    public void Loose_json_reads_what_it_can_and_falls_back_for_the_rest()
    {
        const string Text = """{"when":"2024-05-01T10:00:00","list":[1.5,"7",true,"True",{"a":1}]}""";
        var root = Assert.IsType<JsonObject>(Json.Decode(Text));
        var list = Assert.IsType<JsonArray>(root.GetArray("list"));

        // GetInt gives 0 for the fraction 1.5 and for an index past the end, but parses the string
        // "7".
        Assert.Equal((0, 7, 0, 1.5), (list.GetInt(0), list.GetInt(1), list.GetInt(99), list.GetDouble(0)));
        // Unlike numbers, booleans are not parsed from strings, so "True" reads as false.
        Assert.Equal((true, false), (list.GetBool(2), list.GetBool(3)));
        Assert.Equal(1, list.GetObject(4)?.GetInt("a"));
        Assert.Equal(Text, Json.Encode(root));
        Assert.Null(Json.Decode("{"));
        // A whole number is not accepted as a double here, though it is valid JSON.
        Assert.Throws<InvalidCastException>(() => Json.DecodeDouble("5"));
    }
}
