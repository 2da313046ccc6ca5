namespace Vantorix.Game;

/// <summary>A boss whose health pool is shared by many players, as seen at the start of one player's fight.</summary>
/// <param name="Number">Number of the campaign boss whose body it uses.</param>
/// <param name="PoolDamageFactor">
/// Damage to the shared pool for each point of damage in the battle. With 20, a boss with 20 million health has one
/// million in the battle.
/// </param>
sealed record SharedBoss(int Number, long FullHealth, long HealthLeft, long PoolDamageFactor = 1)
{
    /// <summary>
    /// Share by which the boss speeds up each second, because the fight has to end. One ship cannot destroy all of its
    /// health.
    /// </summary>
    const float SpeedUpPerSecond = 0.003f;

    public string Name => BossCatalog.GetName(Number);

    public void Spawn(BattleManager battle)
    {
        GameObject wave = Templates.Create(BossCatalog.GetWavePath(Number, 1));
        BossController body = wave.GetInChildren<BossController>(inactive: true)!;
        battle.Boss.SharedBoss = body;
        body.Escape = null;
        body.Speed.AnimationGainPerSecond = SpeedUpPerSecond;
        body.Speed.BulletGainPerSecond = SpeedUpPerSecond;
        body.Speed.BecomeAngry();
        long fullHealthInBattle = Math.Max(1, FullHealth / PoolDamageFactor);
        long healthLeftInBattle = Math.Max(1, HealthLeft / PoolDamageFactor);
        body.GameObject.Add<PreDamagedBoss>().ApplyEarlierDamage(body, fullHealthInBattle, healthLeftInBattle);
        if (GameObject.FindFirst<SharedBossDamageView>() is { } counter)
        {
            counter.Boss = body;
            counter.PoolDamageFactor = PoolDamageFactor;
        }
    }

    /// <summary>Returns the damage to the shared pool. After a win, it is all the health that was left.</summary>
    public long CalculatePoolDamage(BattleManager battle, bool isWon)
    {
        if (isWon)
            return HealthLeft;
        long damageInBattle = battle.Boss.SharedBoss?.GetDamageTakenByParts() ?? 0;
        return Math.Min(HealthLeft, PoolDamageFactor * damageInBattle);
    }
}

/// <summary>
/// A fight of one ship against a shared boss, without revives. The damage counts whether the fight is won or lost.
/// </summary>
abstract class SharedBossMode(BattleModeId id, string scene, string loading) : BattleMode(id, scene, loading)
{
    protected abstract SharedBoss Boss { get; }

    /// <summary>Reports the damage dealt to the server.</summary>
    protected abstract void ReportDamage(long damage);

    public override void AddSceneObjects() => Templates.Create("Battle/SharedBossDamageView");

    public override void LoadLevel(BattleManager battle) => Boss.Spawn(battle);

    public override DropRules DropRules { get; } =
        new()
        {
            BossPickups = BossPickups.ShipsAndPower,
            DropsRematchShips = false,
            BossCoins = 0,
        };
    public override BossRules BossRules { get; } = new() { IsDamageScored = true };
    public override string Music => Sounds.WorldBossMusic;
    public override bool HasGoldReward => false;
    public override ReviveRules ReviveRules { get; } = new() { MaxOffers = 0 };

    public override void HandleWin(BattleManager battle) => ShowAndReportDamage(battle, isWon: true);

    public override void HandleLoss(BattleManager battle) => ShowAndReportDamage(battle, isWon: false);

    /// <summary>Leaving the battle is a defeat: the turn is used up, and the damage counts.</summary>
    public override void SettleUnfinishedBattle(BattleManager battle) => ShowAndReportDamage(battle, isWon: false);

    void ShowAndReportDamage(BattleManager battle, bool isWon)
    {
        long damage = Boss.CalculatePoolDamage(battle, isWon);
        // The result shows the damage in place of the gold.
        BattleEarnings.Gold = (int)Math.Min(int.MaxValue, damage);
        ReportDamage(damage);
    }

    public override void ShowResult(BattleResult result, int passedWaves)
    {
        result.LevelText.Value = Boss.Name;
        result.HideWaves();
        result.ShowPictures([BossCatalog.GetPortrait(Boss.Number)]);
        result.Pictures[0].Rect.SizeDelta = new Vector2(300, 124);
        result.ShowCurrency("icons/target", "clan_boss_damage");
        // A defeated boss cannot be fought again.
        result.Buttons.Transform.Find("Replay")!.GameObject.SetActive(!result.IsWon);
        if (!result.IsWon)
            result.ShowTitle(Localize("clan_boss_well_fought"));
    }

    /// <summary>Returns to the boss's screen first, because other players may have damaged it meanwhile.</summary>
    public override void Replay()
    {
        SharedBossScreen.WantsToFightAgain = true;
        LoadingOverlay.LoadScene(ExitScene);
    }

    public override void ContinueAfterWin() => LoadingOverlay.LoadScene(ExitScene);
}

/// <summary>
/// Loadout for a shared boss: power, super power and another first ship, but nothing that saves a life.
/// </summary>
abstract class SharedBossBattle(BattleMode mode, int boss) : SideBattle(mode)
{
    public override string Title => BossCatalog.GetName(boss);
    public override string Description => Localize("clan_boss_about");
    public override Sprite[] ShipPictures => [BossCatalog.GetPortrait(boss)];
    public override bool AllowsStartingShip => true;

    /// <summary>Shares the selection of boosters with the campaign, whose key is empty.</summary>
    public override string? SelectionKey => "";

    public override bool AllowsBooster(LoadoutBooster booster) =>
        booster.Item is RewardType.PowerBooster or RewardType.SuperBooster;

    /// <summary>There is nothing to set up, because the mode itself creates the boss.</summary>
    public override void SetUpBattle() { }
}
