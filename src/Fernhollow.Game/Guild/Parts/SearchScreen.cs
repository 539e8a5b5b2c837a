/*
 * Runs a search against the server and lists the answer in reusable rows. Opening the screen posts
 * an empty phrase, later searches come from the button or the text field, and both ways meet in
 * Search, which clears the list and waits. A subclass posts the request in Send and has to pass
 * the answer on, since the waiting ends in ShowResults or HandleSearchFail.
 */
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Guild.Parts;

/// <summary>A search field over a list, which opens on the server's own choice.</summary>
public abstract class SearchScreen<TRow>(string headerKey, string placeholderKey, string? noticeKey = null) : Screen
    where TRow : Node, new()
{
    private readonly TextField _input = new(placeholderKey) { CharacterLimit = GuildRules.LongestSearch, TakesAllLetters = true };
    private readonly IconButton _search = new(GuildViews.GuildArt("Search"), ButtonStyle.Green) { Name = "Search" };
    private readonly RowList<TRow> _results = new("Guild_Nothing_Found");
    /// <summary>
    /// Phrase of the latest search, compared in SearchTyped so that submitting the same text twice
    /// in a row posts it once.
    /// </summary>
    private string _searched = "";
    private Action? _refill;

    protected sealed override Node Build() => new Dialog(headerKey)
    {
        new Label(TextStyle.Small, noticeKey) { Active = noticeKey is not null },
        new Row { Spacing = Gap.Medium, Children = [_input.Wide(0).Grow(), _search] },
        _results,
    };

    protected override void Initialize()
    {
        _input.ValueChanged.Add(text => _search.Interactable = text.Length >= GuildRules.ShortestText);
        _input.Submitted.Add(_ => SearchTyped());
        _search.Clicked.Add(SearchTyped);
    }

    protected sealed override void OnOpened()
    {
        _input.Text = "";
        _search.Interactable = false;
        Search("");
    }

    /// <summary>Posts the search; it ends in <see cref="ShowResults"/> or <see cref="HandleSearchFail"/>.</summary>
    protected abstract void Send(string phrase);

    /// <summary>Does nothing for the answer to another screen's search.</summary>
    protected void ShowResults<TItem>(IEnumerable<TItem> found, Action<TRow, TItem> fill)
    {
        if (IsAwaiting)
        {
            StopAwaiting();
            // Kept as a closure so that RefillResults can fill the rows again from the same found
            // sequence without another request.
            _refill = () => _results.Show(found, fill);
            RefillResults();
            _results.ScrollToStart();
        }
    }

    protected void RefillResults() => _refill?.Invoke();

    protected void HandleSearchFail(string error)
    {
        StopAwaiting();
        // Forgets the phrase, so that the same text can be submitted again after a failure.
        _searched = "";
    }

    private void SearchTyped()
    {
        // Submitting from the field does not pass through the button, so the length is tested here
        // as well.
        if (_input.Text.Length >= GuildRules.ShortestText && _input.Text != _searched)
        {
            Search(_input.Text);
        }
    }

    private void Search(string phrase)
    {
        _searched = phrase;
        _results.Clear();
        AwaitAnswer();
        Send(phrase);
    }
}
