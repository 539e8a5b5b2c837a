namespace Fernhollow.Game.Ui.Kit;

/// <summary>A field of a form, below its caption.</summary>
public sealed class FormField : Column
{
    /// <param name="caption">A translated text.</param>
    public FormField(string caption, Node field)
    {
        Spacing = Gap.Tiny;
        StretchChildren = true;
        StretchesAcross = true;
        this.With(new Label(TextStyle.Strong) { Text = caption }.Left(), field);
    }
}

/// <summary>A text that leads to a web page.</summary>
public sealed class LinkButton : PlainButton
{
    public LinkButton(string? key = null)
    {
        Name = key ?? Name;
        Padding = Gap.Small;
        Label = Add(new Label(TextStyle.Link, key).OneLine());
    }

    public Label Label { get; }
}
