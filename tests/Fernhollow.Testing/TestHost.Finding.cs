namespace Fernhollow.Testing;

// Finding what is on screen. Every search looks at shown nodes only, and waits a moment for what is still on its way.
public partial class TestHost
{
    /// <summary>The virtual seconds that a search or a click waits for its target, as for a dialog to spring open.</summary>
    private const double Patience = 3;

    /// <summary>The first shown node or component of a type that fits.</summary>
    public T Find<T>(Func<T, bool>? where = null, Node? within = null) where T : class =>
        Await(() => FindAll<T>(within).Find(found => where?.Invoke(found) != false), $"No such {typeof(T).Name} is shown.");

    /// <summary>The first shown node of a type that has a name, or that shows it as a text.</summary>
    public T Find<T>(string nameOrText, Node? within = null) where T : Node => Await(
        () => Matches(nameOrText, within).Select(node => node.FindAbove<T>()).FirstOrDefault(found => found is not null),
        $"No {typeof(T).Name} \"{nameOrText}\" is shown.");

    public List<T> FindAll<T>(Node? within = null) where T : class =>
        (within ?? Root) is { ActiveInScene: true } top ? top.FindAll<T>() : [];

    /// <summary>The texts on screen as a player reads them, without tags.</summary>
    public List<string> ShownTexts(Node? within = null) =>
        [.. FindAll<TextNode>(within).Where(PictureCheck.IsVisible).Select(Reading).Where(text => text.Length > 0)];

    /// <summary>Whether any text on screen contains this one.</summary>
    public bool Shows(string text, Node? within = null) => ShownTexts(within).Exists(shown => shown.Contains(text));

    /// <summary>Fails unless a text that contains this one is on screen, or comes in a moment.</summary>
    public void AssertShows(string text, Node? within = null) => WaitUntil(() => Shows(text, within), Patience, $"\"{text}\" is shown");

    private static string Reading(TextNode node) =>
        string.Join(' ', node.PlainText.Split(default(char[]), StringSplitOptions.RemoveEmptyEntries));

    private List<Node> Matches(string nameOrText, Node? within) =>
        FindAll<Node>(within).FindAll(node => node.Name == nameOrText || (node is TextNode text && Reading(text) == nameOrText));

    private T Await<T>(Func<T?> search, string otherwise) where T : class
    {
        T? found = null;
        TryWaitUntil(() => (found = search()) is not null, Patience);
        return found ?? throw Failure(otherwise);
    }
}
