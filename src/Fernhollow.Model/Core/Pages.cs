namespace Fernhollow.Model.Core;

/// <summary>The server's web pages, as paths below its base URL.</summary>
public static class Pages
{
    public const string Folder = "pages/";
    public const string Terms = "pages/terms";
    public const string Privacy = "pages/privacy";
    public const string Imprint = "pages/imprint";
    public const string Licences = "pages/licences";
    public const string Store = "pages/store";
    public const string Report = "pages/report";
    public const string Feedback = "pages/feedback";
    public const string ForgottenPassword = "pages/passwordresend";

    /// <summary>The base of the support address, to which the game appends "en/index.php?…".</summary>
    public const string Support = "pages/support/";

    public static IReadOnlyList<string> All { get; } =
        [Terms, Privacy, Imprint, Licences, Store, Report, Feedback, ForgottenPassword, Support];
}
