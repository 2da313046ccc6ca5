using System.Text.Json;

namespace Vantorix.Game;

// Corrections that the server's operator makes to a player's progress while he is playing.
public sealed partial class UpdateProfileBehaviour
{
    const string CorrectedKey = "profileCorrected";
    const string Resources = "rs";
    const int MaxLoggedLength = 200;

    /// <summary>
    /// Makes the next upload discard pending corrections, because they were meant for the previous save.
    /// </summary>
    internal static void DiscardCorrections() => MGEncryptedData.SetInt(CorrectedKey, int.MaxValue);

    /// <summary>Applies a correction once, if the settings allow the server to overrule the save.</summary>
    static void SetProfile(UpdateProfileResponse reply)
    {
        if (MGEncryptedData.GetInt(CorrectedKey) == int.MaxValue)
            MGEncryptedData.SetInt(CorrectedKey, 0);
        if (!config.sOW || reply.correction <= MGEncryptedData.GetInt(CorrectedKey) || GameManager.isPlaying)
            return;
        int spentBefore = SpendingGoals.Crystals.Total;
        Dictionary<string, JsonElement> values =
            JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(reply.profile) ?? [];
        foreach ((string name, JsonElement value) in values)
        {
            if (name == Resources && value.ValueKind == JsonValueKind.Object)
                SetResources(value);
            else if (!ProfileTable.Write(name, value, config))
                Log.Warning($"Ignored the unknown value \"{name}\" in a correction from the server.");
        }
        // Crystals that the correction takes away do not count as spent.
        SpendingGoals.Crystals.SubtractRefund(SpendingGoals.Crystals.Total - spentBefore);
        UnequipLostItems();
        MGEncryptedData.SetInt(CorrectedKey, reply.correction);
        // Log the correction, or the change would look like a gift or a purchase.
        instance.Queue(
            UpdateProfileMessageId.Dif,
            (UpdateProfileKey.dt, reply.profile[..Math.Min(MaxLoggedLength, reply.profile.Length)])
        );
        MGEncryptedData.Save(false);
        ItemManager.UpdateData();
    }

    /// <summary>Sets resources to the given totals, by reward id.</summary>
    static void SetResources(JsonElement totals)
    {
        string token = MGUtils.NewId_FromRandomLong();
        foreach (JsonProperty resource in totals.EnumerateObject())
        {
            if (
                int.TryParse(resource.Name, out int id)
                && Enum.IsDefined((TypeRewardAll)id)
                && ProfileTable.NumberOf(resource.Value) is { } total
            )
                Rewards.Adjust(
                    (TypeRewardAll)id,
                    Math.Max(0, total) - Rewards.Owned((TypeRewardAll)id),
                    TransactionSource.None,
                    token
                );
        }
    }

    /// <summary>
    /// Unequips skins, drone skins and pilots that the correction has taken away, including those selected for matches.
    /// </summary>
    static void UnequipLostItems()
    {
        for (int ship = 1; ship <= GameNumbers.MAX_SHIP; ship++)
        {
            if (ItemManager.GetSkinActive(ship) is var skin and > 0 && !Skins.IsOwned(ship, skin))
                ItemManager.SetSkinActive(ship, 0);
            if (!Skins.IsOwned(ship, ItemManager.GetSkinUsePvP(ship)))
                ItemManager.SetSkinUsePvP(ship, 0);
        }
        for (int drone = 1; drone <= GameNumbers.MAX_DRONE; drone++)
        {
            if (ItemManager.GetDroneSkinActive(drone) is var skin and > 0 && ItemManager.GetDroneSkin(drone, skin) == 0)
                ItemManager.SetDroneSkinActive(drone, 0);
            if (!Drones.OwnsSkin(drone, ItemManager.GetDroneSkinUsePvP(drone)))
                ItemManager.SetDroneSkinUsePvP(drone, 0);
        }
        PilotManager.CheckPilotUsing();
        PilotManager.CheckCoPilotUsing();
    }
}
