namespace Vantorix.Tests;

public class BossMinigameTests : GameTest
{
    readonly TestShip ship;

    /// <summary>Read from the save file, because the wallet may still show the amount of an earlier test.</summary>
    static int Gold => ProtectedData.Get(SaveKeys.Gold);

    public BossMinigameTests()
    {
        ship = TestShip.CreateIdle(new Vector2(0, -5.5f));
        GameRandom.Seed(3);
        ProtectedData.Set(SaveKeys.Gold, 0);
        ship.State.Protection.ExtendInvulnerability(99);
    }

    [Fact]
    public void Disc_boss_turns_to_the_next_side_that_still_has_guns()
    {
        BossDisc disc = TestBattle.CreateBoss<BossDisc>(6);
        disc.CanTurnBack = false;
        Run(0.1f);
        Assert.Equal(2, disc.GetNextSideWithGuns(false));
        disc.AttackSetsBySide[2].PartsByState[0]!.KillOrWeaken(false);
        Assert.Equal((3, 3), (disc.GetNextSideWithGuns(false), disc.GetNextSideWithGuns(true)));
        disc.AttackSetsBySide[0].PartsByState[0]!.KillOrWeaken(false);
        Assert.Equal(1, disc.GetNextSideWithGuns(false));
        disc.OnSideFinished();
        Run(disc.RestSeconds + disc.TurnSeconds + 0.1f);
        Assert.Equal(
            (1, -90),
            (disc.CurrentSide, MathF.Round(Angles.GetShortestTurn(0, disc.TurningPart.LocalRotation)))
        );
    }

    [Fact]
    public void Stunned_disc_boss_goes_on_turning_only_after_the_stun()
    {
        BossDisc disc = TestBattle.CreateBoss<BossDisc>(6);
        Run(0.1f);
        disc.OnSideFinished();
        Run(disc.RestSeconds + disc.TurnSeconds / 2);
        disc.Boss.ApplyStun(2);
        Run(0.1f);
        float rotation = disc.TurningPart.LocalRotation;
        Run(1);
        Assert.Equal(rotation, disc.TurningPart.LocalRotation);
        Run(2);
        Assert.NotEqual(rotation, disc.TurningPart.LocalRotation);
    }

    [Fact]
    public void Whack_minigame_raises_points_in_a_row_until_a_bad_hit_and_pays_the_score_at_its_end()
    {
        WhackGame game = Begin<WhackGame>("Whack");
        for (int i = 0; i < 5; i++)
            game.AddScore(2, Vector2.Zero);
        Assert.Equal(10, game.Score);
        game.AddScore(3, Vector2.Zero);
        game.AddScore(5, Vector2.Zero);
        Assert.Equal(22, game.Score);
        game.AddScore(-10, Vector2.Zero);
        game.AddScore(3, Vector2.Zero);
        Assert.Equal(15, game.Score);
        int before = Gold;
        Run(9);
        game.GameObject.SetActive(false);
        Assert.Equal((before + 15, 0), (Gold, game.Score));
        // The next game starts afresh.
        game.GameObject.SetActive(true);
        Assert.Equal((0, 0, 1), (game.Combo, game.OpenHoles.Count, game.DurationFactor));
        Assert.Equal("0", game.ScoreText.Value);
    }

    [Fact]
    public void Enemy_warning_of_an_ended_whack_minigame_does_not_appear_in_the_next_one()
    {
        WhackGame game = Begin<WhackGame>("Whack");
        game.StartSpawningEnemy(Vector2.Zero);
        Assert.True(game.EnemyWarning.IsActive);
        game.GameObject.SetActive(false);
        game.GameObject.SetActive(true);
        Assert.False(game.EnemyWarning.IsActive);
    }

    /// <summary>Spawns four boxes at the same height with the same symbol.</summary>
    static List<PushableCrate> SpawnAlignedBoxes(PushableCrateGame game)
    {
        game.StopAllRoutines();
        for (int i = 0; i < 4; i++)
            game.SpawnCrate();
        List<PushableCrate> boxes = [.. PushableCrateGame.Crates];
        foreach (PushableCrate box in boxes)
            (box.FallSpeed, box.SymbolRenderer.Sprite, box.Transform.Position) = (
                0,
                game.Rewards[0].RequiredSymbols[0].Sprite,
                box.Transform.Position with
                {
                    Y = 0,
                }
            );
        return boxes;
    }

    [Fact]
    public void Completed_row_of_boxes_still_explodes_and_pays_if_the_last_boss_has_just_died()
    {
        PushableCrateGame game = Begin<PushableCrateGame>("Boxes");
        game.ExplodeRowIfComplete(SpawnAlignedBoxes(game)[0]);
        game.GameObject.SetActive(false);
        BattleManager.State = BattleState.WaitingForWin;
        Run(2.2f);
        Assert.Empty(PushableCrateGame.Crates);
        Assert.True(Gold > 0);
    }

    [Fact]
    public void Hit_pushes_a_box_by_one_step_and_a_level_row_explodes_and_pays()
    {
        PushableCrateGame game = Begin<PushableCrateGame>("Boxes");
        List<PushableCrate> boxes = SpawnAlignedBoxes(game);
        boxes[0].Transform.Position -= new Vector2(0, 1);
        boxes[0].RecordDamage(game.DamagePerPush * 0.9f, DamageType.None);
        Assert.Equal(-1, boxes[0].Transform.Position.Y, 3);
        boxes[0].RecordDamage(100, DamageType.None);
        Assert.Equal((-0.75f, false), (boxes[0].Transform.Position.Y, game.IsRowExploding));
        int before = Gold;
        boxes[0].PushCooldownLeft = 0;
        boxes[0].RecordDamage(100, DamageType.None);
        Assert.True(game.IsRowExploding);
        Run(2.2f);
        Assert.Empty(PushableCrateGame.Crates);
        Assert.True(Gold > before);
        before = Gold;
        boxes = SpawnAlignedBoxes(game);
        for (int column = 0; column < boxes.Count; column++)
            boxes[column].Column = column;
        game.ExplodeRowIfComplete(boxes[0]);
        Run(2.2f);
        Assert.True(Gold > before);
    }

    /// <summary>Each rule is explained only once per player.</summary>
    [Fact]
    public void Two_rules_that_are_due_at_once_are_shown_one_after_the_other()
    {
        TestProfile.CreatePlayer();
        BattleManager battle = TestBattle.Begin(4);
        Run(8);
        string[] rules = ["boss_hint_pong", "boss_hint_mines", "boss_hint_crates"];
        foreach (string rule in rules)
            FirstTimeHint.Show("Knows " + rule, rule);
        List<string> read = [];
        for (int second = 0; second < 40; second++)
        {
            if (!read.Contains(battle.Hud!.MessageText!.Value))
                read.Add(battle.Hud.MessageText.Value);
            Run(1);
        }
        Assert.Equal(rules.Select(static rule => Localizer.Localize(rule)), read.Take(rules.Length));
    }

    /// <summary>
    /// A boss continues behind the revive offer and behind the result, and may start its minigames there.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Rule_that_is_due_while_the_ship_is_lost_is_shown_only_after_a_revive(bool fliesOn)
    {
        TestProfile.CreatePlayer();
        BattleManager battle = TestBattle.Begin(4);
        Run(8);
        battle.OnShipLost();
        FirstTimeHint.Show("KnowsRule", "boss_hint_convoy");
        Run(3);
        Assert.Equal(0, SaveData.GetInt("KnowsRule"));
        if (fliesOn)
            BattleManager.State = BattleState.Playing;
        else
            battle.EndLostBattle();
        Run(3);
        Assert.Equal(fliesOn, SaveData.GetInt("KnowsRule") == 1);
        Assert.Equal(fliesOn, battle.Hud!.MessageText!.Value == Localizer.Localize("boss_hint_convoy"));
    }

    static T Begin<T>(string name)
        where T : Component
    {
        GameObject field = Templates.Create("Bosses/Common/" + name);
        field.SetActive(true);
        Run(0.02f);
        return field.Get<T>()!;
    }
}
