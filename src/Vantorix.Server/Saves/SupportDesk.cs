using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// Lets support read a player's progress, and correct it. Players are found by their id.
/// </summary>
sealed class SupportDesk(Store store, EffectiveSettings settings)
{
    /// <summary>
    /// Saves that support has changed get this as their installation. They then seem to come from another device, so
    /// the game must adopt them before it can save again.
    /// </summary>
    internal const string Installation = "support";

    /// <summary>Returns empty data for a player who has no progress yet.</summary>
    public PlayerSave ReadProgress(string id)
    {
        return store.Find<PlayerSave>(id) ?? new() { PlayerId = id };
    }

    /// <summary>
    /// Replaces a player's progress. Returns false if he has saved in the meantime, or if the data is not valid.
    /// </summary>
    public bool ReplaceProgress(PlayerSave changed)
    {
        int storedVersion = store.Find<PlayerSave>(changed.PlayerId)?.Version ?? 0;
        bool isJsonObject = changed.ProgressJson is ['{', .., '}'];
        if (changed.PlayerId == "" || changed.Version != storedVersion || !isJsonObject)
            return false;
        changed.Version++;
        changed.InstallationId = Installation;
        store.Put(changed.PlayerId, changed);
        return true;
    }

    /// <summary>
    /// Corrects some of a player's totals, even while he is playing. The rest of his progress stays as it is. Returns
    /// whether the correction is valid, and a message for the operator.
    /// </summary>
    /// <param name="totals">Names and new totals as JSON, such as {"cr": 100}.</param>
    public (bool IsAccepted, string Message) CorrectTotals(string id, string totals)
    {
        if (store.Find<ProfileLog>(id) == null)
            return (false, $"There is no log of {id} yet, so nothing can be corrected.\n");
        if (ParseNames(totals) is not { } names)
            return (false, "Send names and totals, such as { \"cr\": 100 }.\n");
        ProfileCorrection previous = store.Get<ProfileCorrection>(id);
        store.Put(id, new ProfileCorrection { Number = previous.Number + 1, TotalsJson = totals });
        string message =
            previous.TotalsJson == ""
                ? "The correction is waiting for the player's game.\n"
                : $"The correction is waiting for the player's game. It replaces the previous one, which may not have arrived: {previous.TotalsJson}\n";
        PlayerRules playerSettings = settings.Get(id);
        string disabledNames = string.Join(", ", names.Where(name => !playerSettings.CanCorrect(name)));
        if (!playerSettings.CanServerCorrect)
            message += "It is not sent until ProfileLog.json contains { \"sOW\": true }.\n";
        if (disabledNames != "")
            message += $"Turned off in ProfileLog.json, and therefore left out: {disabledNames}.\n";
        return (true, message);
    }

    /// <summary>Returns null if the text is not a JSON object.</summary>
    static string[]? ParseNames(string text)
    {
        try
        {
            return JsonDocument.Parse(text).RootElement is { ValueKind: JsonValueKind.Object } table
                ? [.. table.EnumerateObject().Select(static property => property.Name)]
                : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
