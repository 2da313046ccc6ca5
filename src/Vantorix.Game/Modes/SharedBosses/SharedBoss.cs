namespace Vantorix.Game;

/// <summary>A boss whose health many players wear down, as it is when one of them meets it.</summary>
/// <param name="Number">Of the campaign's boss that lends its body.</param>
/// <param name="Worth">What one point of damage in the battle counts for everybody.</param>
sealed record SharedBoss(int Number, long Whole, long Left, long Worth = 1)
{
    /// <summary>By so much of the usual his pace grows each second: he has more health than one ship can take, so he must win in the end.</summary>
    const float Rage = 0.003f;

    public string Name => BossBook.NameOf(Number);

    public void Bring(GameManager battle)
    {
        battle.clanBoss = Templates.Create(BossBook.WaveOf(Number, 1));
        MGBossController body = battle.clanBossController = battle.clanBoss.GetInChildren<MGBossController>(inactive: true)!;
        (body.flyAwayEnabled, body.canHeal, body.angryIncrAnim, body.angryIncrBullet) = (false, false, Rage, Rage);
        body.SetAngry(true);
        body.GameObject.Add<WornBoss>().Wear(body, Math.Max(1, Whole / Worth), Math.Max(1, Left / Worth));
        if (GameObject.FindFirst<DamageInTurn>() is { } counter)
            (counter.mgBossController, counter.worth) = (body, Worth);
    }

    /// <summary>What the ship has done, or all that was left.</summary>
    public long Damage(GameManager battle, bool isWon) => isWon ? Left : Math.Min(Left, Worth * (battle.clanBossController?.Multi_GetDamageTaken().Sum() ?? 0));
}

/// <summary>One ship against such a boss, without a second life. What it deals counts, won or lost.</summary>
abstract class SharedBossMode(GamePlayMode id, string scene, string loading) : BattleMode(id, scene, loading)
{
    protected abstract SharedBoss Boss { get; }

    /// <summary>Tells whoever counts it.</summary>
    protected abstract void Report(long damage);

    public override void Furnish() => Templates.Create("MG/ClanBossHud");
    public override void Load(GameManager battle) => Boss.Bring(battle);
    public override string Music => GAMESTATE.MUSIC_BOSS_WORLD;
    public override bool PaysGold => false;
    public override int Revives => 0;

    public override bool Won(GameManager battle) => End(battle, true);

    public override bool Lost(GameManager battle) => End(battle, false);

    bool End(GameManager battle, bool isWon)
    {
        long damage = Boss.Damage(battle, isWon);
        GameManager.goldMake = (int)Math.Min(int.MaxValue, damage);
        Report(damage);
        return true;
    }

    /// <summary>Turning back is a loss: the entry is spent, and the damage counts.</summary>
    public override void BreakOff(GameManager battle) => End(battle, false);

    public override void Show(BattleResult result, int passed)
    {
        result.level.Value = Boss.Name;
        result.HideWaves();
        result.ShowCrew([BossBook.PortraitOf(Boss.Number)]);
        result.crew[0].Rect.SizeDelta = new Vector2(300, 124);
        result.ShowCurrency("icons/target", "clan_boss_damage");
        // Whom he has brought down nobody meets again.
        result.buttons.Transform.Find("Replay")!.GameObject.SetActive(!result.isWon);
        if (!result.isWon)
            result.ShowTitle(Say("clan_boss_hit"));
    }

    /// <summary>Others have fought on, so one looks at him first.</summary>
    public override void Replay()
    {
        SharedBossHome.isAgain = true;
        WaitScene.LoadScene(WayOut);
    }

    public override void Next() => WaitScene.LoadScene(WayOut);
}

/// <summary>Its loadout: power, super power and another first ship. Everything that saves a life is left at home.</summary>
abstract class SharedBossBattle(BattleMode mode, int boss) : SideBattle(mode)
{
    public override string Title => BossBook.NameOf(boss);
    public override string Line => Say("clan_boss_line");
    public override Sprite[] Flyers => [BossBook.PortraitOf(boss)];
    public override bool TakesShip => true;
    public override string? Memory => "";
    public override bool Takes(LoadoutBooster booster) => booster.Stock is TypeRewardAll.ITEM_POWER or TypeRewardAll.ITEM_SUPER;

    public override void Choose() { }
}
