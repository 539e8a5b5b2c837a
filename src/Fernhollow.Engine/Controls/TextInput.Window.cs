namespace Fernhollow.Engine.Controls;

public partial class TextInput
{
    /// <summary>The room inside the field's padding: it slides the text to keep the caret in view, and draws caret and selection.</summary>
    private sealed class TextWindow : LayoutGroup
    {
        private const float CaretWidth = 4;
        private const float BlinkSeconds = 0.5f;
        private const float UsualWidthInLetters = 8;

        private static readonly Color SelectionColor = new(0.3f, 0.6f, 1, 0.4f);

        private readonly TextInput _input;
        private Vector2 _slide;
        private bool _showsCaret;

        public TextWindow(TextInput input)
        {
            _input = input;
            ClipsChildren = StretchesAcross = true;
            Padding = new Insets(CaretWidth, 0);
        }

        private TextNode Label => _input.Label;

        private float LineHeight => Label.FontSize * Font.LineHeight;

        public void RevealCaret()
        {
            InvalidateLayout();
            Redraw();
            StopAllRoutines();
            _showsCaret = _input.IsFocused;
            if (_input.IsFocused)
            {
                StartRoutine(Blink());
            }
        }

        protected internal override void Draw(Painter painter)
        {
            if (!_input.IsFocused)
            {
                return;
            }

            using var clip = painter.Clip(Rect);
            var (start, end) = _input.Selection;
            for (var index = start; index < end; index++)
            {
                painter.FillRect(Label.CharacterRect(index).Transformed(Label.LocalToParent), SelectionColor);
            }

            if (_showsCaret)
            {
                // In an empty field it stands before the placeholder, wherever that is aligned.
                var text = _input._text.Length == 0 ? _input.Placeholder : Label;
                var box = text.CharacterRect(_input.Caret).Transformed(text.LocalToParent);
                painter.FillRect(new Rect(box.Min - new Vector2(CaretWidth / 2, 0), box.Size with { X = CaretWidth }), Label.Color);
            }
        }

        // The field's size must not follow what is typed.
        protected override LayoutSize Measure(Axis axis) =>
            axis == Axis.Horizontal ? new LayoutSize(0, UsualWidthInLetters * Label.FontSize) : new LayoutSize(LineHeight, LineHeight);

        protected override void Arrange(Axis axis)
        {
            Place(_input.Placeholder, axis, StartOffset(axis, Room(axis)), Room(axis));
            var wraps = axis == Axis.Horizontal && _input.Multiline;
            Label.TakeSize(axis, wraps ? Room(axis) : Math.Max(Room(axis), Label.Wanted(axis).Preferred));
            if (axis == Axis.Vertical)
            {
                var caret = Label.CharacterRect(_input.IsFocused ? _input.Caret : 0);
                Slide(Axis.Horizontal, caret.Min.X - Label.Rect.Min.X, 0);
                Slide(Axis.Vertical, Label.Rect.Max.Y - caret.Max.Y, caret.Height);
            }
        }

        private void Slide(Axis axis, float caretStart, float caretLength)
        {
            var size = axis.Of(Label.Size);
            var room = Room(axis);
            var kept = Math.Min(axis.Of(_slide), size - room);
            var slide = Math.Max(0, Math.Min(Math.Max(kept, caretStart + caretLength - room), caretStart));
            _slide = axis.With(_slide, slide);
            Place(Label, axis, StartOffset(axis, room) - slide, size);
        }

        private IEnumerator<Wait> Blink()
        {
            while (true)
            {
                yield return Wait.RealSeconds(BlinkSeconds);
                Change(ref _showsCaret, !_showsCaret);
            }
        }
    }
}
