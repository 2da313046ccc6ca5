namespace Vantorix.Game;

/// <summary>A boss whose health pool is shared by many players, as seen at the start of one player's fight.</summary>
/// <param name="Number">Number of the campaign boss whose body it uses.</param>
/// <param name="Worth">Damage to the shared pool for each point of damage in the battle.</param>
sealed record SharedBoss(int Number, long Whole, long Left, long Worth = 1)
{
    /// <summary>
    /// Share by which the boss speeds up each second. It has more health than one ship can destroy, so it must win in
    /// the end.
    /// </summary>
    const float SpeedUpPerSecond = 0.003f;

    public string Name => BossBook.NameOf(Number);

    public void Spawn(GameManager battle)
    {
        battle.clanBoss = Templates.Create(BossBook.WaveOf(Number, 1));
        MGBossController body = battle.clanBoss.GetInChildren<MGBossController>(inactive: true)!;
        battle.clanBossController = body;
        body.flyAwayEnabled = false;
        body.canHeal = false;
        body.angryIncrAnim = SpeedUpPerSecond;
        body.angryIncrBullet = SpeedUpPerSecond;
        body.SetAngry(true);
        body.GameObject.Add<PreDamagedBoss>()
            .ApplyEarlierDamage(body, Math.Max(1, Whole / Worth), Math.Max(1, Left / Worth));
        if (GameObject.FindFirst<DamageInTurn>() is { } counter)
        {
            counter.mgBossController = body;
            counter.damagePerHealth = Worth;
        }
    }

    /// <summary>Returns the damage to the shared pool. After a win, it is all the health that was left.</summary>
    public long Damage(GameManager battle, bool isWon) =>
        isWon ? Left : Math.Min(Left, Worth * (battle.clanBossController?.Multi_GetDamageTaken().Sum() ?? 0));
}

/// <summary>
/// A fight of one ship against such a boss, without revives. The damage counts whether the fight is won or lost.
/// </summary>
abstract class SharedBossMode(GamePlayMode id, string scene, string loading) : BattleMode(id, scene, loading)
{
    protected abstract SharedBoss Boss { get; }

    /// <summary>Reports the damage dealt to the server.</summary>
    protected abstract void Report(long damage);

    public override void AddSceneObjects() => Templates.Create("MG/ClanBossHud");

    public override void Load(GameManager battle) => Boss.Spawn(battle);

    public override string Music => Sounds.MUSIC_BOSS_WORLD;
    public override bool PaysGold => false;
    public override int Revives => 0;

    public override bool HandleWin(GameManager battle) => End(battle, true);

    public override bool HandleLoss(GameManager battle) => End(battle, false);

    bool End(GameManager battle, bool isWon)
    {
        long damage = Boss.Damage(battle, isWon);
        GameManager.goldMake = (int)Math.Min(int.MaxValue, damage);
        Report(damage);
        return true;
    }

    /// <summary>Leaving the battle is a defeat: the attempt is used up, and the damage counts.</summary>
    public override void Abandon(GameManager battle) => End(battle, false);

    public override void Show(BattleResult result, int passed)
    {
        result.level.Value = Boss.Name;
        result.HideWaves();
        result.ShowPictures([BossBook.PortraitOf(Boss.Number)]);
        result.pictures[0].Rect.SizeDelta = new Vector2(300, 124);
        result.ShowCurrency("icons/target", "clan_boss_damage");
        // A defeated boss cannot be fought again.
        result.buttons.Transform.Find("Replay")!.GameObject.SetActive(!result.isWon);
        if (!result.isWon)
            result.ShowTitle(Localize("clan_boss_hit"));
    }

    /// <summary>Returns to the boss's screen first, because other players may have damaged it meanwhile.</summary>
    public override void Replay()
    {
        SharedBossHome.shouldOpenLoadout = true;
        WaitScene.LoadScene(ExitScene);
    }

    public override void Next() => WaitScene.LoadScene(ExitScene);
}

/// <summary>
/// Loadout for a shared boss: power, super power and another first ship, but nothing that saves a life.
/// </summary>
abstract class SharedBossBattle(BattleMode mode, int boss) : SideBattle(mode)
{
    public override string Title => BossBook.NameOf(boss);
    public override string Description => Localize("clan_boss_line");
    public override Sprite[] ShipPictures => [BossBook.PortraitOf(boss)];
    public override bool AllowsStartingShip => true;
    public override string? SelectionKey => "";

    public override bool Allows(LoadoutBooster booster) =>
        booster.Stock is TypeRewardAll.ITEM_POWER or TypeRewardAll.ITEM_SUPER;

    public override void SetUpBattle() { }
}
