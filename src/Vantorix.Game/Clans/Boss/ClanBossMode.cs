/*
 * Connects the shared boss battle to ClanBossFight, which keeps the boss and number of the entered
 * fight. ClanBossBattle shows the fee and hands the entry over; ClanBossMode then reads the stored
 * boss and passes the damage back. Without an entered fight, the boss is a placeholder and no
 * damage is reported.
 */
namespace Vantorix.Game;

/// <summary>The battle against the clan boss.</summary>
sealed class ClanBossMode() : SharedBossMode(BattleModeId.ClanBoss, "ClanBossBattle", "LoadingClanBoss")
{
    protected override SharedBoss Boss => ClanBossFight.CurrentBoss;

    protected override void ReportDamage(long damage) => ClanBossFight.ReportDamage(damage);

    public override CrystalRule? FindCrystalRule(BattleBoss boss) => null;

    public override string ExitScene => "ClanBoss";
    public override (string, string)? Title => (Localize("clan_boss"), Boss.Name);
}

/// <summary>What the loadout screen shows before a fight against the clan boss.</summary>
sealed class ClanBossBattle(ClanBossInfo boss, ClanBossEntry entry)
    : SharedBossBattle(BattleMode.ClanBoss, ClanBossFight.GetCampaignBoss(boss))
{
    public override Prize? EntranceFee =>
        entry == ClanBossEntry.Crystal ? new(RewardType.Crystal, ClanBossScreen.FightCrystalPrice) : null;

    public override IEnumerable<PossibleReward> PossibleRewards =>
        [new(new Prize(RewardType.Gold, 3000)), new(new Prize(RewardType.ClanGold, 40))];

    public override void Enter(Action startBattle)
    {
        // Checked before the server is asked, because the crystals are only taken in
        // PayAndStoreFight, once its answer is there.
        if (entry == ClanBossEntry.Crystal && !Wallet.HasCrystals(ClanBossScreen.FightCrystalPrice))
            PurchasePopup.OfferMissingCrystals(ClanBossScreen.FightCrystalPrice);
        else
            ClanBossFight.EnterFight(entry, startBattle);
    }
}
