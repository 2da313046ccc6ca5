namespace Vantorix.Game;

sealed class ClanBossMode() : SharedBossMode(GamePlayMode.ClanBoss, "ClanBossPlay", "LoadingClanBoss")
{
    protected override SharedBoss Boss => ClanBossFight.CurrentBoss;

    protected override void Report(long damage) => ClanBossFight.Report(damage);

    public override string ExitScene => "BossClan";
    public override (string, string)? Title => (Localize("clan_boss"), Boss.Name);
}

sealed class ClanBossBattle(ClanBossInfo boss, ClanBossEntry entry)
    : SharedBossBattle(BattleMode.ClanBoss, ClanBossFight.BossOf(boss))
{
    public override Prize? Fee =>
        entry == ClanBossEntry.Crystal ? new(TypeRewardAll.CRYSTAL, ClanBossHome.Price) : null;

    public override IEnumerable<PossibleReward> PossibleRewards =>
        [new(new Prize(TypeRewardAll.GOLD, 3000)), new(new Prize(TypeRewardAll.CLAN_GOLD, 40))];

    public override void Enter(Action go)
    {
        if (entry == ClanBossEntry.Crystal && !Wallet.CheckCrystal(ClanBossHome.Price))
            UIDialogBuyItem.ShowNotEnoughCrystal(ClanBossHome.Price);
        else
            ClanBossFight.EnterFight(entry, go);
    }
}
