using System.Text.Json;

namespace Vantorix.Game;

/// <summary>Corrections that the server's operator makes to the progress of somebody who is playing.</summary>
public static class ProfileCorrections
{
    const string LastAppliedKey = "profileCorrected";
    const string ResourcesName = "rs";

    /// <summary>
    /// Sent instead of the number of the last applied correction. The server then discards all that are waiting.
    /// </summary>
    const int DiscardAllNumber = int.MaxValue;

    /// <summary>The number of the last correction that was applied, or <see cref="DiscardAllNumber"/>.</summary>
    internal static int LastApplied
    {
        get => SaveData.GetInt(LastAppliedKey);
        private set => SaveData.SetInt(LastAppliedKey, value);
    }

    /// <summary>
    /// Discards the corrections that are waiting on the server, because they were meant for another save.
    /// </summary>
    internal static void DiscardAll() => LastApplied = DiscardAllNumber;

    /// <summary>Applies a correction once, if the settings allow the server to overrule the save.</summary>
    internal static void Apply(UploadProfileChangesResponse reply)
    {
        // The server discarded the old corrections before it sent this reply. From now on, all of them are new.
        if (LastApplied == DiscardAllNumber)
            LastApplied = 0;
        bool isNew = reply.CorrectionNumber > LastApplied;
        if (!OperatorRules.Current.CanServerCorrect || !isNew || BattleManager.IsPlaying)
            return;
        CorrectValues(reply.CorrectionJson);
        UnequipLostItems();
        LastApplied = reply.CorrectionNumber;
        // Without this entry, the change would look like a gift or a purchase.
        ProfileChangeLog.Instance.LogCorrection(reply.CorrectionJson);
        SaveData.Save();
        SessionStart.RefreshCachedValues();
    }

    /// <summary>
    /// Sets the values that the correction contains. If it takes crystals away, they do not count as spent for the
    /// rewards of the crystal week.
    /// </summary>
    static void CorrectValues(string json)
    {
        SpendingGoals crystalWeek = SpendingGoals.CrystalWeek;
        int spentBefore = crystalWeek.SpentAmount;
        Dictionary<string, JsonElement> values =
            JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(json) ?? [];
        foreach ((string name, JsonElement value) in values)
        {
            if (name == ResourcesName && value.ValueKind == JsonValueKind.Object)
                SetResources(value);
            else if (!ProfileTable.ApplyCorrection(name, value, OperatorRules.Current))
                Log.Warning($"Ignored the unknown value \"{name}\" in a correction from the server.");
        }
        crystalWeek.SubtractRefund(crystalWeek.SpentAmount - spentBefore);
    }

    /// <summary>Sets resources to the given totals, by reward id.</summary>
    static void SetResources(JsonElement totals)
    {
        string token = BindingTokens.Create();
        foreach (JsonProperty entry in totals.EnumerateObject())
        {
            if (!int.TryParse(entry.Name, out int id) || ProfileTable.ReadNumber(entry.Value) is not { } total)
                continue;
            RewardType resource = (RewardType)id;
            if (!Enum.IsDefined(resource))
                continue;
            int difference = Math.Max(0, total) - Rewards.GetOwnedAmount(resource);
            Rewards.AddOrRemove(resource, difference, TransactionSource.None, token);
        }
    }

    /// <summary>
    /// Unequips skins, drone skins and pilots that the correction has taken away, including those selected for matches.
    /// </summary>
    static void UnequipLostItems()
    {
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
        {
            if (EquippedLooks.GetSkin(ship) is var skin and > 0 && !Skins.IsOwned(ship, skin))
                EquippedLooks.SetSkin(ship, 0);
            if (!Skins.IsOwned(ship, EquippedLooks.GetPvpSkin(ship)))
                EquippedLooks.SetPvpSkin(ship, 0);
        }
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
        {
            if (EquippedLooks.GetDroneSkin(drone) is var skin and > 0 && !PlayerHangar.IsDroneSkinOwned(drone, skin))
                EquippedLooks.SetDroneSkin(drone, 0);
            if (!Drones.HasSkin(drone, EquippedLooks.GetPvpDroneSkin(drone)))
                EquippedLooks.SetPvpDroneSkin(drone, 0);
        }
        PilotManager.RemoveUnownedCaptain();
        PilotManager.RemoveUnownedCoPilots();
    }
}
