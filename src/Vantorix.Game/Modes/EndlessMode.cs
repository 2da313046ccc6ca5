namespace Vantorix.Game;

sealed class EndlessMode : BattleMode
{
    public EndlessMode()
        : base(GamePlayMode.Endless, "EndLess", "LoadingEndLess") => IsEndless = true;

    public override bool HasItems => true;
    public override bool AdaptsBossHealth => true;

    public override void Load(GameManager battle) => battle.LoadEndlessMode();

    public override void Preload(LevelManager waves) => waves.endless = true;

    public override int StreamedWaveCount => EndlessLevelGenerator.Instance.levels.Count;
    public override (string, string)? Title => (Localize("msg_stage"), $"{EndlessLevelGenerator.GetSaveMileStone}");

    static EndlessMilestone Stage(bool isWon) => isWon ? EndlessLevelGenerator.Passed : EndlessLevelGenerator.Current;

    public override void Show(BattleResult result, int passed)
    {
        EndlessMilestone stage = Stage(result.isWon);
        int number = Array.IndexOf(EndlessMilestone.All, stage) + 1;
        result.level.Value = $"{Localize("title_endless")} · {Localize("stage_number", number)}";
        result.wave.Value = $"{Math.Min(passed, stage.Target)}/{stage.Target}";
        result.HideStars();
        result.level.GameObject.GetOrAdd<EndlessRank>();
        // The end of a run is no defeat, so the title names the wave that was reached.
        if (!result.isWon)
            result.ShowTitle(Localize("battle_wave_reached", passed + 1));
    }

    static string? BossGold =>
        GameManager.goldBossMake > 0 ? Localize("endless_boss_gold", Number(GameManager.goldBossMake)) : null;

    public override string? VictoryRemark() => BossGold;

    /// <summary>Called before the result of the run is saved, so that it can be compared with the old record.</summary>
    public override string? DefeatRemark(int passed)
    {
        int best = EndlessLevelGenerator.GetHighestWave();
        int left = Stage(false).Target - passed;
        string record = passed > best ? Localize("battle_new_record") : Localize("battle_best_wave", best + 1);
        List<string> lines = [record];
        if (BossGold is { } gold)
            lines.Add(gold);
        if (left > 0)
        {
            int nextStart = EndlessLevelGenerator.RunStartWave(Math.Max(best, passed));
            lines.Add(
                nextStart > 0 ? Localize("endless_camp", nextStart + 1) : Localize("battle_waves_to_reward", left)
            );
        }
        return string.Join('\n', lines);
    }

    public override bool CanResumeLater => true;

    public override void Abandon(GameManager battle)
    {
        UISpinEndless.GiveHelp(continuesRun: false);
        if (!LevelManager.Instance.IsWaveBeaten || !LevelManager.EndStage())
            battle.SaveEndless();
    }

    public override void Replay()
    {
        EndlessLevelGenerator.RepeatLastStage();
        UILoadout.Instance.Show(true);
    }

    public override void Next()
    {
        NewQuestManager.instance.isGoEndless = true;
        WaitScene.LoadScene("ChoseLevel");
    }
}

/// <summary>Adds the player's rank among all endless players to the result.</summary>
sealed class EndlessRank : Component
{
    /// <summary>The points of this run are already saved when Start runs.</summary>
    protected override void Start() =>
        GameRequests.ReadTopEndless.Read(
            EndlessLevelGenerator.Points,
            reply =>
            {
                if (this.IsAlive() && reply is { rank: not "", players: > 0 })
                    Get<Text>()!.Value += " · " + Localize("tour_place", reply.rank, Number(reply.players));
            }
        );
}
