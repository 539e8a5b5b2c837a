/*
 * Exercises sliders, toggles and text fields as a player would, with pointer, keys and clipboard
 * on a test host, and also from code. Most tests compare what the controls report with what they
 * then hold, because a change event too many is as wrong as one missing. The field tests depend on
 * the order of the keys: selection, caret and clipboard left by one step are what the next one
 * works on.
 */
using Fernhollow.Testing;

namespace Fernhollow.Engine.Tests.Controls;

public sealed class ValueControlTests : IDisposable
{
    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_slider_reports_real_changes_only_whether_from_player_code_or_range()
    {
        var handle = new Node().Sized(60);
        var seen = new List<float>();
        // Padding of 30 on both sides leaves a track of 800 from -400 to 400, so 6 out of 8 puts
        // the handle at 200.
        var slider = new Slider { Padding = new Insets(30, 0), WholeNumbers = true, Handle = handle, Children = [handle] };
        _host.Add(slider.Wide(860));
        slider.SetRange(0, 8);
        _host.Slide(slider, 6);
        Assert.Equal((6, 200), (slider.Value, handle.WorldCenter.X));

        // Listening starts after the slide, so its changes are not in the list. 6.2 rounds to the
        // present 6 and reports nothing, 99 is held at 8, the range 1 to 3 pulls it to 3, and a
        // range whose end lies below its start gives the start, 1.
        slider.ValueChanged.Add(seen.Add);
        slider.Value = 6.2f;
        slider.Value = 99;
        slider.SetRange(1, 3);
        slider.SetRange(1, 0);
        Assert.Equal([8, 3, 1], seen);
    }

    [Fact]
    public void A_group_keeps_one_toggle_on()
    {
        var group = new ToggleGroup();
        var seen = new List<string>();
        var (a, b) = (new Toggle { Group = group, IsOn = true }.Sized(100), new Toggle { Group = group }.Sized(100));
        a.ValueChanged.Add(on => seen.Add($"a {on}"));
        b.ValueChanged.Add(on => seen.Add($"b {on}"));
        _host.Add(new Row { a, b });

        // The second click must neither turn the toggle off nor report anything. In the first, the
        // old toggle goes off before the new one comes on.
        _host.Click(b);
        _host.Click(b);

        Assert.Equal(["a False", "b True"], seen);
    }

    [Fact]
    public void A_field_edits_by_whole_characters_and_shows_tags_literally()
    {
        var ended = new List<string>();
        var field = _host.Add(new TextInput { TakesAllLetters = true });
        field.EditEnded.Add(ended.Add);
        _host.Type(field, "<b>Ada🌱");
        // The seedling is two UTF-16 units, and one Backspace must remove both.
        _host.PressKey(Key.Backspace);
        _host.AssertShows("<b>Ada");

        // Selects and cuts "da", leaving "<b>A". Pasting at the start gives "da<b>A", and Delete
        // then takes the "<" after the caret.
        _host.PressKey(Key.Left, shift: true);
        _host.PressKey(Key.Left, shift: true);
        _host.PressKey(Key.Cut);
        _host.PressKey(Key.Home);
        _host.PressKey(Key.Paste);
        _host.PressKey(Key.Delete);
        _host.PressKey(Key.Back);
        Assert.Equal(["dab>A"], ended);
        // Back ends the edit and is used up by it, so nothing else may act on the same press.
        Assert.False(Keyboard.BackPressed);
    }

    [Fact]
    public void Filter_and_limit_bind_what_is_pasted_and_a_masked_field_gives_nothing_away()
    {
        var field = _host.Add(new TextInput { Filter = char.IsAsciiDigit, CharacterLimit = 4, Masked = true });
        // The filter leaves 12345 and the limit cuts that to 1234.
        _host.Platform.Clipboard = "-1\n2a345";
        _host.Click(field);
        _host.PressKey(Key.Paste);
        _host.PressKey(Key.SelectAll);
        // Copying from a masked field must leave the clipboard as it was.
        _host.PressKey(Key.Copy);

        Assert.Equal(("1234", "-1\n2a345"), (field.Text, _host.Platform.Clipboard));
        Assert.Equal(["••••"], _host.ShownTexts());
        // Everything is still selected, so the digit replaces the text; otherwise the full field
        // would have no room for it.
        _host.Type("5");
        Assert.Equal("5", field.Text);
    }

    [Theory]
    [InlineData("Bruce 李小龙", "Bruce ", true)]
    [InlineData("कि\u0301ह!", "!", true)]
    [InlineData("Hi 👩‍🌾❤️1️⃣", "Hi ", true)]
    [InlineData("a\ufffcb\uffffc\ufffd\ufffe", "abc", true)]
    [InlineData("Jose\u0301 Бои\u0306 Γειά שָׁלוֹם", "José Бой Γειά שָׁלוֹם", false)]
    [InlineData("\ufeffso\u00adft\u200b ©️\u202f5", "soft ©\u202f5", false)]
    [InlineData("\ufdd0n\uffffo\U0001ffffne", "none", false)]
    public void What_cannot_be_drawn_is_left_out_with_a_word_and_what_cannot_be_seen_without(string pasted, string kept, bool isTold)
    {
        var told = 0;
        // Only the plain field drops anything. The masked one and the one that takes all letters
        // keep the pasted text as it is.
        var fields = new[] { new TextInput(), new TextInput { Masked = true }, new TextInput { TakesAllLetters = true } };
        _host.Add(new Column { Children = fields });
        _host.Platform.Clipboard = pasted;
        foreach (var field in fields)
        {
            field.LeftOut.Add(() => told++);
            field.Focus();
            _host.PressKey(Key.Paste);
        }

        Assert.Equal([kept, pasted, pasted], fields.Select(field => field.Text));
        // The count runs over all three fields, so 1 means a single notice from the plain field
        // however many characters it left out.
        Assert.Equal(isTold ? 1 : 0, told);
    }

    [Fact]
    public void Typing_after_the_click_that_enters_an_amount_replaces_it()
    {
        var field = _host.Add(new TextInput { SelectsOnEntry = true, Text = "1" });
        _host.Click(field);
        _host.Type("20");
        Assert.Equal("20", field.Text);

        // The field already has the focus, so this click selects nothing and the 5 joins the two
        // digits. Where the click puts the caret is left open, hence the check of the length
        // alone.
        _host.Click(field);
        _host.Type("5");
        Assert.Equal(3, field.Text.Length);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_caret_stays_in_view_in_a_text_longer_than_its_field(bool multiline)
    {
        var field = new TextInput { Multiline = multiline, Padding = 20 }.Sized(700, multiline ? 220 : 110);
        field.Add(new ColorFill(Color.White).Fill()).SendToBack();
        // Nine times 17 characters make 153, too many for either size of field.
        _host.Type(_host.Add(field), string.Concat(Enumerable.Repeat("carrots and peas ", 9)));
        _host.PressKey(Key.Left, shift: true);
        _host.PressKey(Key.Left, shift: true);

        // Two steps left with shift put the caret two characters before the end, so its place is
        // looked up there.
        var caret = field.Label.CharacterRect(field.Text.Length - 2).Transformed(field.Label.LocalToWorld);
        Assert.True(field.WorldBounds.Contains(caret.Center));
        _host.Snapshot(multiline ? "engine-text-area" : "engine-text-field");
    }

    [Fact]
    public void Tab_goes_round_the_fields_that_a_click_would_reach()
    {
        var fields = Enumerable.Range(0, 4).Select(_ => new TextInput().Sized(300, 100)).ToArray();
        // A hit target inside the field itself does not block it, while the cover over field 1, a
        // sibling, does. With field 3 not interactable, Tab has only fields 0 and 2 to go round.
        fields[2].Add(new ColorFill(Color.White) { HitTarget = true }.Fill());
        var cover = new ColorFill(Color.White) { HitTarget = true }.Sized(300, 100);
        _host.Add(new Column { fields[0], new Stack { fields[1], cover }, fields[2], fields[3] });
        fields[3].Interactable = false;

        _host.Type(fields[0], "Ada");
        _host.PressKey(Key.Tab);
        _host.Type("secret");
        _host.PressKey(Key.Tab);
        // Replaces "Ada", because arriving by Tab selects the field's text.
        _host.Type("Bert");
        Assert.Equal(["Bert", "", "secret", ""], fields.Select(field => field.Text));

        _host.PressKey(Key.Tab, shift: true);
        Assert.True(fields[2].IsFocused);
    }
}
