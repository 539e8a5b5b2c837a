using System.Globalization;

namespace Fernhollow.Engine.Controls;

/// <summary>A field that the player types into. What it holds is always shown literally, never read as tags.</summary>
public partial class TextInput : Control, IFocusable, IDragHandler
{
    private const char MaskCharacter = '•';

    private readonly TextWindow _window;
    private string _text = "";
    private bool _hasNewFocus;

    /// <param name="label">Shows the text, and so sets its font, colour and alignment.</param>
    /// <param name="placeholder">Is shown while the field is empty.</param>
    public TextInput(TextNode? label = null, TextNode? placeholder = null)
    {
        Label = label ?? new TextNode { Alignment = Anchor.Left };
        Placeholder = placeholder ?? new TextNode { Alignment = Anchor.Left, Color = Color.Gray };
        Label.RichText = false;
        Label.Wrap = false;
        Label.MinFontSize = null;
        _window = Add(new TextWindow(this) { Label, Placeholder });
    }

    public TextNode Label { get; }

    public TextNode Placeholder { get; }

    /// <summary>Every real change is reported at once, also one made by code, which the filter and the limit do not bind.</summary>
    [System.Diagnostics.CodeAnalysis.AllowNull]
    public string Text
    {
        get => _text;
        set
        {
            var text = value ?? "";
            if (text != _text)
            {
                Edit(text, text.Length);
            }
        }
    }

    /// <summary>The most characters that the player can enter; 0 for no limit.</summary>
    public int CharacterLimit { get; set; }

    /// <summary>Which characters the player can enter, such as <see cref="char.IsAsciiDigit"/> for an amount.</summary>
    public Func<char, bool>? Filter { get; set; }

    /// <summary>Also takes letters that cannot be drawn, for naming what has them already. A masked field always does.</summary>
    public bool TakesAllLetters { get; set; }

    /// <summary>Lets the click that enters the field select its text, so that typing replaces it.</summary>
    public bool SelectsOnEntry { get; set; }

    /// <summary>Shows dots in place of the text, and keeps it off the clipboard.</summary>
    public bool Masked
    {
        get;
        set
        {
            field = value;
            ShowText();
        }
    }

    /// <summary>Wraps the text, and lets Enter start a new line in place of ending the edit.</summary>
    public bool Multiline
    {
        get => Label.Wrap;
        set => Label.Wrap = value;
    }

    public bool IsFocused { get; private set; }

    public Listeners<string> ValueChanged { get; } = new();

    /// <summary>Called when some of what was typed or pasted was left out, since it cannot be drawn.</summary>
    public Listeners LeftOut { get; } = new();

    /// <summary>Called when the field loses the focus, by Enter or in any other way.</summary>
    public Listeners<string> EditEnded { get; } = new();

    /// <summary>Called on Enter, after <see cref="EditEnded"/>.</summary>
    public Listeners<string> Submitted { get; } = new();

    bool IFocusable.AcceptsFocus => IsUsable;

    bool IFocusable.WantsText => true;

    private int Caret { get; set; }

    /// <summary>The end of the selection that stays while the caret moves.</summary>
    private int Mark { get; set; }

    private (int Start, int End) Selection => (Math.Min(Caret, Mark), Math.Max(Caret, Mark));

    public void Focus() => Keyboard.Focus = this;

    public void SetTextWithoutNotify(string text)
    {
        _text = text;
        ShowText();
        MoveCaret(text.Length);
    }

    void IFocusable.OnFocusChanged(bool focused)
    {
        IsFocused = _hasNewFocus = focused;
        MoveCaret(Caret);
        OnStateChanged();
        if (!focused)
        {
            EditEnded.Invoke(_text);
        }
    }

    void IFocusable.OnText(string text) => Insert(text);

    bool IFocusable.OnKey(KeyPress press)
    {
        var (start, end) = Selection;
        var collapses = start < end && !press.Shift;
        switch (press.Key)
        {
            case Key.Left: MoveCaret(collapses ? start : Before(Caret), press.Shift); break;
            case Key.Right: MoveCaret(collapses ? end : After(Caret), press.Shift); break;
            case Key.Home: MoveCaret(0, press.Shift); break;
            case Key.End: MoveCaret(_text.Length, press.Shift); break;
            case Key.Backspace: Replace(start < end ? start : Before(start), end, ""); break;
            case Key.Delete: Replace(start, start < end ? end : After(end), ""); break;
            case Key.SelectAll: SelectAll(); break;
            case Key.Copy or Key.Cut: CopySelection(cut: press.Key == Key.Cut); break;
            case Key.Paste: Insert(Application.Clipboard); break;
            case Key.Tab: FocusNext(press.Shift ? -1 : 1); break;
            case Key.Enter when Multiline: Insert("\n"); break;
            case Key.Enter or Key.Back: EndEdit(submit: press.Key == Key.Enter); break;
        }

        return true;
    }

    bool IDragHandler.AcceptsDrag(PointerEvent pointer) => IsFocused;

    void IDragHandler.OnDrag(PointerEvent pointer) => MoveCaret(Label.CaretIndexAt(Label.ToLocal(pointer.Position)), selecting: true);

    protected override void OnPressed(PointerEvent pointer)
    {
        if (_hasNewFocus && SelectsOnEntry)
        {
            SelectAll();
        }
        else
        {
            MoveCaret(Label.CaretIndexAt(Label.ToLocal(pointer.Position)));
        }

        _hasNewFocus = false;
    }

    // The caret steps over whole characters as the player sees them, so that no half of a pair is left behind.
    private int Before(int index) => StringInfo.ParseCombiningCharacters(_text).LastOrDefault(start => start < index);

    private int After(int index) => index + StringInfo.GetNextTextElementLength(_text, index);

    private void SelectAll()
    {
        MoveCaret(0);
        MoveCaret(_text.Length, selecting: true);
    }

    private void CopySelection(bool cut)
    {
        var (start, end) = Selection;
        if (start < end && !Masked)
        {
            Application.Clipboard = _text[start..end];
            Replace(start, cut ? end : start, "");
        }
    }

    /// <summary>Goes to the next field that a click would reach, and so to none beneath a pop-up.</summary>
    private void FocusNext(int step)
    {
        var fields = Scene.Root.FindAll<TextInput>().FindAll(field =>
            field == this || (field.IsUsable && Scene.HitFirst(field.WorldCenter)?.IsWithin(field) == true));
        var next = fields[(fields.IndexOf(this) + step + fields.Count) % fields.Count];
        next.Focus();
        next.SelectAll();
    }

    private void EndEdit(bool submit)
    {
        Keyboard.Focus = null;
        if (submit)
        {
            Submitted.Invoke(_text);
        }
    }

    private void Insert(string typed)
    {
        var (start, end) = Selection;
        var allowed = string.Concat(typed.Where(c => (!char.IsControl(c) || (c == '\n' && Multiline)) && Filter?.Invoke(c) != false));
        allowed = Masked || TakesAllLetters ? allowed : KeepDrawn(allowed);
        var room = CharacterLimit > 0 ? Math.Max(0, CharacterLimit - (_text.Length - (end - start))) : int.MaxValue;
        if (allowed.Length > room)
        {
            allowed = allowed[..StringInfo.ParseCombiningCharacters(allowed).Last(boundary => boundary <= room)];
        }

        if (allowed.Length > 0)
        {
            Replace(start, end, allowed);
        }
    }

    // Letters and accents that came apart are joined first, since that is how the typefaces have most of them.
    private string KeepDrawn(string text)
    {
        var characters = string.Concat(text.EnumerateRunes().Where(rune => !Font.IsInvisible(rune))).Normalize();
        var kept = string.Concat(StringInfo.ParseCombiningCharacters(characters)
            .Select(start => StringInfo.GetNextTextElement(characters, start))
            .Where(character => character.EnumerateRunes().All(Font.Draws)));
        if (kept.Length < characters.Length)
        {
            LeftOut.Invoke();
        }

        return kept;
    }

    private void Replace(int start, int end, string with)
    {
        if (start < end || with.Length > 0)
        {
            Edit(_text[..start] + with + _text[end..], start + with.Length);
        }
    }

    private void Edit(string text, int caret)
    {
        var changed = text != _text;
        SetTextWithoutNotify(text);
        MoveCaret(caret);
        if (changed)
        {
            ValueChanged.Invoke(text);
        }
    }

    private void MoveCaret(int index, bool selecting = false)
    {
        Caret = Math.Clamp(index, 0, _text.Length);
        Mark = selecting ? Mark : Caret;
        _window.RevealCaret();
    }

    private void ShowText()
    {
        Label.Text = Masked ? new string(MaskCharacter, _text.Length) : _text;
        Placeholder.Active = _text.Length == 0;
    }
}
