namespace Vantorix.Game;

/// <summary>The clan's boss, against one ship without a second life. What it deals counts, won or lost.</summary>
sealed class ClanBossMode() : BattleMode(GamePlayMode.ClanBoss, "ClanBossPlay", "LoadingClanBoss")
{
    public override string WayOut => "BossClan";
    public override void Furnish() => Templates.Create("MG/ClanBossHud");
    public override void Load(GameManager battle) => ClanBossFight.Bring(battle);
    public override (string, string)? Title => (Say("clan_boss"), ClanBossFight.Name);
    public override string Music => GAMESTATE.MUSIC_BOSS_WORLD;
    public override bool PaysGold => false;
    public override int Revives => 0;

    public override bool Won(GameManager battle) => End(true);

    public override bool Lost(GameManager battle) => End(false);

    static bool End(bool isWon)
    {
        GameManager.goldMake = (int)Math.Min(int.MaxValue, ClanBossFight.End(isWon));
        return true;
    }

    /// <summary>Turning back is a loss: the entry is spent, and the damage counts.</summary>
    public override void Leave()
    {
        if (GameManager.Instance.Ended == BattleEnd.None)
            ClanBossFight.End(false);
        base.Leave();
    }

    public override void Show(BattleResult result, int passed)
    {
        result.level.Value = ClanBossFight.Name;
        result.HideWaves();
        result.ShowCrew([ClanBossFight.Portrait]);
        result.crew[0].Rect.SizeDelta = new Vector2(300, 150);
        result.ShowCurrency("icons/target", "clan_boss_damage");
        if (!result.isWon)
            result.ShowTitle(Say("clan_boss_hit"));
    }

    public override void Replay() => QuesselRequestBehaviour.InitClanBoss();

    public override void Next() => QuesselRequestBehaviour.InitClanBoss();
}

/// <summary>Its loadout: power, super power and another first ship. Everything that saves a life is left at home.</summary>
sealed class ClanBossBattle(ClanBossInfo boss, ClanBossEntry entry) : SideBattle(BattleMode.ClanBoss)
{
    public override string Title => ClanBossFight.NameOf(boss);
    public override string Line => Say("clan_boss_line");
    public override Sprite[] Flyers => [BossBook.PortraitOf(ClanBossFight.BossOf(boss))];
    public override bool TakesShip => true;
    public override bool Takes(LoadoutBooster booster) => booster.Stock is TypeRewardAll.ITEM_POWER or TypeRewardAll.ITEM_SUPER;
    public override IEnumerable<Promise> Pays => [new(new Prize(TypeRewardAll.GOLD, 3000)), new(new Prize(TypeRewardAll.CLAN_GOLD, 40))];

    public override void Enter(Action go)
    {
        if (entry == ClanBossEntry.Crystal && !GoldInapp.CheckCrystal(ClanBossHome.Price))
            UIDialogBuyItem.ShowNotEnoughCrystal(ClanBossHome.Price);
        else
            ClanDeals.Make(ClanDeals.MeetBoss, new() { entry = entry }, go);
    }

    public override void Choose() { }
}
