using System.Globalization;
using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Trade.Goods;

/// <summary>A whole number in a range, which can be typed, slid or stepped.</summary>
public sealed class NumberChoice : Section
{
    private readonly Control[] _controls;
    private int _least, _most;

    public NumberChoice(string captionKey)
    {
        Spacing = Gap.Tiny;
        var less = new Store_ButtonPress(Slider, Store_ButtonPress.ButtonAction.Decrease);
        More = new Store_ButtonPress(Slider, Store_ButtonPress.ButtonAction.Increase);
        _controls = [less, Slider, More, InputField];
        Add(new FactRow(captionKey, InputField));
        Add(new Row { Spacing = Gap.Medium, Children = [less, new Column { Slider }.Grow(), More] });
        Slider.ValueChanged.Add(value => Choose((int)value));
        InputField.ValueChanged.Add(HandleTyping);
        InputField.EditEnded.Add(_ => Choose(Value));
    }

    public event Action? Changed;

    public TextField InputField { get; } = new TextField().ForAmounts(digits: 5).Wide(280);

    public KnobSlider Slider { get; } = new() { WholeNumbers = true };

    /// <summary>The plus beside the slider.</summary>
    public Control More { get; }

    public int Value { get; private set; }

    /// <param name="sliderEnd">Where the slider ends, if not at the most that can be chosen.</param>
    public void Offer(int least, long most, int value, long? sliderEnd = null)
    {
        _least = least;
        _most = (int)Math.Clamp(most, least, int.MaxValue);
        Array.ForEach(_controls, control => control.Interactable = _most > _least);
        Slider.SetRange(_least, Math.Max(_least, sliderEnd ?? _most));
        Choose(value);
    }

    private void Choose(int value)
    {
        Value = Math.Clamp(value, _least, _most);
        Slider.SetValueWithoutNotify(Value);
        InputField.SetTextWithoutNotify($"{Value}");
        Changed?.Invoke();
    }

    private void HandleTyping(string text)
    {
        var typed = int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;
        Choose(typed);
        if (typed < _least)
        {
            // It may be the first digits of a larger number, so it is put right only when the typing ends.
            InputField.SetTextWithoutNotify(text);
        }
    }
}
