/*
 * Shows one player's stored log as up to three tables: a pending correction, the latest snapshot
 * of possessions, and the latest other changes. The player comes from the query parameter "id",
 * which GetLink also writes, so other pages can link here. CreateTables is an iterator that reads
 * the store while it is enumerated, so the caller must enumerate it within its turn. For each
 * change, CreateRow has ChangeFormatter put the logged fields into words, and shows the raw text
 * where that is impossible.
 */
using System.Globalization;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>Page with the latest changes to one player's possessions, to find out how something came about.</summary>
sealed class LogPage(Store store, PlayerCards cards, EffectiveSettings settings)
{
    const int MaxChanges = 200;
    const int MaxRowLength = 400;

    /// <summary>
    /// Escaping keeps an id with characters such as "&amp;" or "#" in one parameter.
    /// </summary>
    public static string GetLink(string playerId) => $"{ServerEndpoints.LogPage}?id={Uri.EscapeDataString(playerId)}";

    public IEnumerable<PageTable> CreateTables(Func<string, string> getParameter)
    {
        if (getParameter("id") is not { Length: > 0 } playerId)
            yield break;
        List<ProfileChange> changes = store.Get<ProfileLog>(playerId).Changes;
        string name = cards.GetName(playerId);
        // The log is read from its end, as new changes are last. Since Where comes first, Reverse
        // works on a copy and leaves the stored list as it is. Snapshots are left out because the
        // newest has its own table.
        ProfileChange[] latest =
        [
            .. changes.Where(static change => change.Kind != Possessions.SnapshotName).Reverse().Take(MaxChanges),
        ];
        if (store.Find<ProfileCorrection>(playerId) is { TotalsJson: not "" } correction)
            yield return CreateCorrectionTable(playerId, correction);
        if (changes.FindLast(static change => change.Kind == Possessions.SnapshotName) is { } snapshot)
            yield return Possessions.CreateTable(snapshot);
        yield return new(
            name == "" ? "One player" : name,
            $"The last {latest.Length} changes of {playerId}, newest first. Settings/README.md in the server's data folder explains how to correct something.",
            ["When", "Change", "Level", "Session", "Version", "What"],
            [.. latest.Select(CreateRow)]
        );
    }

    /// <summary>Shows a correction that has not arrived in the player's game yet.</summary>
    PageTable CreateCorrectionTable(string playerId, ProfileCorrection correction)
    {
        // In the settings files, CanServerCorrect is called "sOW".
        string description = settings.Get(playerId).CanServerCorrect
            ? "The game applies it after the player's next change outside a battle."
            : "It is not sent until \"sOW\" is true in ProfileLog.json, or in Players.json for this player only.";
        return new(
            "Pending correction",
            description,
            ["Correction"],
            [
                [correction.TotalsJson],
            ]
        );
    }

    static Cell[] CreateRow(ProfileChange change) =>
        [
            Cell.ToTime(change.Time).ToString("d MMM HH:mm:ss", CultureInfo.InvariantCulture),
            GameNames.ToWords(change.Kind),
            change.CampaignLevel,
            change.Session,
            FormatVersion(change),
            ChangeFormatter.Shorten(DescribeValues(change), MaxRowLength),
        ];

    /// <summary>Games send their version as a whole number: 150 stands for 1.5, and 0 for none.</summary>
    static string FormatVersion(ProfileChange change) =>
        change.GameVersion == 0 ? "·" : (change.GameVersion / 100.0).ToString("0.0#", CultureInfo.InvariantCulture);

    /// <summary>The text comes from a game and may not be valid JSON.</summary>
    static string DescribeValues(ProfileChange change)
    {
        // Describe returns a finished string, so the document can be disposed when the method
        // returns.
        try
        {
            using JsonDocument values = JsonDocument.Parse(change.DetailsJson);
            // Valid JSON can also be an array or a number. Enumerating its fields would throw an
            // InvalidOperationException, which the catch below does not handle.
            return values.RootElement.ValueKind == JsonValueKind.Object
                ? ChangeFormatter.Describe(change.Kind, values.RootElement)
                : change.DetailsJson;
        }
        catch (JsonException)
        {
            return change.DetailsJson;
        }
    }
}
