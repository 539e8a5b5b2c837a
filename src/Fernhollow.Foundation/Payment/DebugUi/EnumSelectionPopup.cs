/*
 * Opens a panel with a prompt and one button for each value of an enumeration. Open returns at
 * once and hands the choice to a callback; OpenAwaitable feeds the same choice into a one-shot
 * result. No button cancels, so the result arrives only when a value is clicked.
 */
using Fernhollow.Foundation.Await;

namespace Fernhollow.Foundation.Payment.DebugUi;

/// <summary>Asks a developer to pick one value of an enumeration.</summary>
public static class EnumSelectionPopup
{
    private const int Layer = 10000;

    private static readonly Color s_grey = new(0.8f, 0.8f, 0.8f);

    public static void Open<T>(string prompt, Action<T> callback) where T : struct, Enum
    {
        var ui = new DebugUiBuilder(Layer);
        using var panel = ui.Push(new Column($"EnumSelection ({typeof(T).Name})"))
            .WithBackground(Color.White).WithRelativeSize(0.8f, 0.6f).WithVerticalLayout(padding: 30, spacing: 30);
        // Closed at once, so that the grid goes beside the label and not into it.
        ui.PushLabel(prompt, fontSize: 40).WithSize(200, 200).Dispose();
        using var buttons = ui.Push(new Grid("ButtonContainer")).WithColumns(2, padding: 10, spacing: 10);
        foreach (var value in Enum.GetValues<T>())
        {
            using var button = ui.PushButton($"{value}", s_grey, fontSize: 25).WithSize(0, 50).WithButton(() =>
            {
                // Comes first, so the panel is removed even if the callback throws.
                ui.Root.Destroy();
                callback(value);
            });
        }
    }

    public static IAwaitable<T> OpenAwaitable<T>(string prompt) where T : struct, Enum
    {
        var choice = new SyncOneshot<T>();
        Open<T>(prompt, choice.SetResult);
        return choice;
    }
}
