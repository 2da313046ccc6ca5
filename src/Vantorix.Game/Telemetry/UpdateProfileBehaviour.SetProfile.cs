using System.Globalization;
using System.Text.Json;

namespace Vantorix.Game;

// What the server's operator has set right while the player goes on.
public sealed partial class UpdateProfileBehaviour
{
    const string CorrectedKey = "profileCorrected", Resources = "rs";

    static readonly Dictionary<string, TypeRewardAll> Totals = new()
    {
        ["cr"] = TypeRewardAll.CRYSTAL,
        ["pc"] = TypeRewardAll.PIECE,
        ["tk"] = TypeRewardAll.TICKET_MINISHIP,
        ["vp"] = TypeRewardAll.VIP_POINT,
    };

    /// <summary>Only where the log's settings let the server overrule the wallet. Each correction counts once.</summary>
    static void SetProfile(UpdateProfileResponse reply)
    {
        if (!config.sOW || reply.correction <= MGEncryptedData.GetInt(CorrectedKey) || GameManager.isPlaying)
            return;
        string token = MGUtils.NewId_FromRandomLong();
        foreach ((TypeRewardAll id, int total) in Read(reply.profile))
            Rewards.Adjust(id, Math.Max(0, total) - Rewards.Owned(id), TransactionSource.None, token);
        MGEncryptedData.SetInt(CorrectedKey, reply.correction);
        MGEncryptedData.Save(false);
    }

    /// <summary>"rs" holds totals by the number of the reward. What cannot be read is left out.</summary>
    static IEnumerable<(TypeRewardAll Id, int Total)> Read(string profile)
    {
        foreach ((string name, JsonElement value) in JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(profile) ?? [])
        {
            if (name == Resources && value.ValueKind == JsonValueKind.Object)
            {
                foreach (JsonProperty one in value.EnumerateObject())
                {
                    if (int.TryParse(one.Name, CultureInfo.InvariantCulture, out int id) && Enum.IsDefined((TypeRewardAll)id) && one.Value.TryGetInt32(out int amount))
                        yield return ((TypeRewardAll)id, amount);
                }
            }
            else if (Totals.TryGetValue(name, out TypeRewardAll known) && value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out int total))
            {
                yield return (known, total);
            }
        }
    }
}
