namespace Vantorix.Game;

/// <summary>
/// A pilot that the player may choose, which is part of some packs. The player chooses in advance or after the
/// purchase. Until then, a pilot that was paid for is stored as owed.
/// </summary>
public static class PilotChoice
{
    /// <summary>Name of this item in the table of packs and in <see cref="OwedGoods"/>.</summary>
    public const string ItemName = "PILOT_CHOICE";

    /// <summary>How many pilot recharges replace the pilot for players who own all pilots.</summary>
    const int RechargesInsteadOfPilot = 20;

    /// <summary>The pilots that the player does not own.</summary>
    public static IEnumerable<int> MissingPilots =>
        Enumerable.Range(1, GameNumbers.PilotCount).Where(static pilot => !PilotManager.IsOwned(pilot));

    static string ChosenPilotKey =>
        $"{SaveKeys.MonthlySalePilotPack}{TrustedTime.Instance.Now.Year}{TrustedTime.Instance.Now.Month}";

    /// <summary>The pilot that the player has chosen this month; 0 if none.</summary>
    public static int ChosenPilot
    {
        get => SaveData.GetInt(ChosenPilotKey);
        set => SaveData.SetInt(ChosenPilotKey, value);
    }

    static bool IsChosenPilotMissing => MissingPilots.Contains(ChosenPilot);

    static bool MustStillChoose => MissingPilots.Any() && !IsChosenPilotMissing;

    /// <summary>What the player gets. A random pilot stands for one that is still to be chosen.</summary>
    public static RewardType Reward
    {
        get
        {
            if (MustStillChoose)
                return RewardType.RandomPilot;
            return IsChosenPilotMissing ? NumberedRewards.FindPilot(ChosenPilot) : RewardType.PilotRecharge;
        }
    }

    public static int RewardAmount => MissingPilots.Any() ? 1 : RechargesInsteadOfPilot;

    public static ItemInfo RewardInfo =>
        MustStillChoose ? new(Localize("item_RandomPilot"), "", Localize("choose_pilot_title")) : ItemInfo.Of(Reward);

    /// <summary>
    /// Grants the pilot that was chosen in advance, or else lets the player choose one now. A player who owns all
    /// pilots gets pilot recharges.
    /// </summary>
    public static void Grant(RewardList rewards)
    {
        if (!MustStillChoose)
        {
            rewards.Grant(Reward, RewardAmount, TransactionSource.IAP);
            return;
        }
        OwedGoods.Add(new PackItem(ItemName, 1), rewards.BindingToken);
        ChoosePilotPopup.AskForPilot(static () => { });
    }
}
