using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Crystals from defeated bosses. Over all battles, a player gets a limited number from each boss on each difficulty.
/// </summary>
public sealed class BossCrystals
{
    /// <summary>Number from 0 to 99 that decides whether the next boss drops a crystal.</summary>
    int roll;

    /// <summary>Returns the key of the number of crystals that a boss has dropped.</summary>
    /// <param name="level">The boss's campaign level.</param>
    internal static string GetKey(int difficulty, int level) =>
        string.Create(CultureInfo.InvariantCulture, $"CrystalDrop{difficulty}{level}");

    /// <summary>Returns the chance in percent on a difficulty.</summary>
    internal static int GetChance(int difficulty) => 10 + 10 * difficulty;

    /// <summary>Draws the number that decides about the next crystal.</summary>
    public void RollNextDrop() => roll = GameRandom.Range(0, 100);

    /// <summary>Grants a crystal for a defeated boss, if chance and limit allow it. Returns whether it did.</summary>
    /// <param name="boss">The boss that was announced last. Only matches need it.</param>
    public bool TryGrant(BattleMode mode, BattleBoss boss)
    {
        if (GameContext.Instance.IsTutorial || mode.IsTrial || mode.FindCrystalRule(boss) is not { } rule)
            return false;
        bool isDropped = DecideDrop(rule) && SaveData.GetInt(rule.Key) < rule.MaxCrystals;
        RollNextDrop();
        if (!isDropped)
            return false;
        SaveData.AddInt(rule.Key, 1);
        string token = BindingTokens.Create();
        Wallet.EarnCrystals(
            1,
            CrystalSource.BossDrop,
            description: rule.Name,
            save: false,
            token,
            TransactionSource.BossDrop
        );
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogBossCrystal(BattleReports.GetCrystalSource(mode), rule.Name, token);
        BattleScreen.Instance?.FoundRewards.Add(RewardType.Crystal);
        CrystalDropNotice.Instance?.Show();
        return true;
    }

    /// <summary>Returns whether the boss drops a crystal, apart from the limit.</summary>
    bool DecideDrop(CrystalRule rule)
    {
        // The first crystal is certain in some modes.
        if (rule.FirstCrystalKey is { } key && SaveData.GetInt(key) == 0)
        {
            SaveData.SetInt(key, 1);
            return true;
        }
        return roll < rule.Percent;
    }
}
