/*
 * Counts admitted reports by signature and refuses more once the count is used up, until over 60
 * has passed since the last admitted one.
 */
namespace Fernhollow.Foundation.Reporting;

/// <summary>Lets the same report through only so often, until it has rested.</summary>
internal sealed class FloodProtection
{
    private const int FloodProtectionCounter = 10;
    private const double FloodProtectionResetTime = 60;

    private readonly Dictionary<string, (int Count, double LastSent)> _sent = [];

    public bool Admit(string signature, double now)
    {
        var (count, lastSent) = _sent.GetValueOrDefault(signature);
        if (lastSent + FloodProtectionResetTime < now)
        {
            count = 0;
        }

        // Counts 0 to 10 pass, so eleven reports in a row get through. A refused one leaves the
        // entry untouched, so refusals do not prolong the rest.
        if (count > FloodProtectionCounter)
        {
            return false;
        }

        _sent[signature] = (count + 1, now);
        return true;
    }
}
