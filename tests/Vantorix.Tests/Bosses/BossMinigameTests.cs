namespace Vantorix.Tests;

public class BossMinigameTests
{
    readonly TestShip ship = new();

    /// <summary>Read from the save file, because the wallet may still show the amount of an earlier test.</summary>
    static int Gold => DecodeData.Get(SaveKeys.GOLD);

    public BossMinigameTests()
    {
        Rng.Seed(3);
        GameStart.Register();
        DecodeData.Set(SaveKeys.GOLD, 0);
        ship.Battle.Mode = BattleMode.Campaign;
        ship.Controller.Enabled = false;
        ship.Controller.Transform.Position = new Vector2(0, -5.5f);
        ship.State.SetInvul(99);
    }

    [Fact]
    public void Disc_boss_turns_to_the_next_side_that_still_has_guns()
    {
        GameObject wave = Templates.Create(BossBook.WaveOf(6, 1));
        MGBoss_Disc disc = wave.GetInChildren<MGBoss_Disc>(inactive: true)!;
        disc.canRev = false;
        TestShip.Run(0.1f);
        Assert.Equal(2, disc.GetNextAlive(false));
        disc.mainShotSets[2].modules[0]!.Kill(false);
        Assert.Equal((3, 3), (disc.GetNextAlive(false), disc.GetNextAlive(true)));
        disc.mainShotSets[0].modules[0]!.Kill(false);
        Assert.Equal(1, disc.GetNextAlive(false));
        disc.OnCompletePlayShotSet();
        TestShip.Run(disc.restDuration + disc.rotDuration + 0.1f);
        Assert.Equal((1, -90), (disc.curRound, MathF.Round(Angles.Delta(0, disc.rotContainer.LocalRotation))));
    }

    [Fact]
    public void Whack_minigame_raises_points_in_a_row_until_a_bad_hit_and_pays_the_score_at_its_end()
    {
        MGWhackThemAll game = Begin<MGWhackThemAll>("Whack");
        for (int i = 0; i < 5; i++)
            game.AddScore(2, Vector2.Zero);
        Assert.Equal(10, game.score);
        game.AddScore(3, Vector2.Zero);
        game.AddScore(5, Vector2.Zero);
        Assert.Equal(22, game.score);
        game.AddScore(-10, Vector2.Zero);
        game.AddScore(3, Vector2.Zero);
        Assert.Equal(15, game.score);
        int before = Gold;
        game.GameObject.SetActive(false);
        Assert.Equal((before + 15, 0), (Gold, game.score));
    }

    [Fact]
    public void Enemy_warning_of_an_ended_whack_minigame_does_not_appear_in_the_next_one()
    {
        MGWhackThemAll game = Begin<MGWhackThemAll>("Whack");
        game.SpawnEnemy(Vector2.Zero);
        Assert.True(game.psWarnEnemy.Active);
        game.GameObject.SetActive(false);
        game.GameObject.SetActive(true);
        Assert.False(game.psWarnEnemy.Active);
    }

    /// <summary>Spawns four boxes at the same height with the same symbol.</summary>
    static List<MGPushableBox> SpawnAlignedBoxes(MGPushableBoxManager game)
    {
        game.StopAllRoutines();
        for (int i = 0; i < 4; i++)
            game.SpawnBox();
        List<MGPushableBox> boxes = [.. MGPushableBoxManager.boxes];
        foreach (MGPushableBox box in boxes)
            (box.fallSpeed, box.srSlot.Sprite, box.Transform.Position) = (
                0,
                game.rewards[0].requirements[0].sprite,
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
        MGPushableBoxManager game = Begin<MGPushableBoxManager>("Boxes");
        game.CheckAlignedBox(SpawnAlignedBoxes(game)[0]);
        game.GameObject.SetActive(false);
        GameManager.state = GameManager.State.WaitWin;
        TestShip.Run(2.2f);
        Assert.Empty(MGPushableBoxManager.boxes);
        Assert.True(Gold > 0);
    }

    [Fact]
    public void Hit_pushes_a_box_by_one_step_and_a_level_row_explodes_and_pays()
    {
        MGPushableBoxManager game = Begin<MGPushableBoxManager>("Boxes");
        List<MGPushableBox> boxes = SpawnAlignedBoxes(game);
        boxes[0].Transform.Position -= new Vector2(0, 1);
        boxes[0].RecordDamage(game.pushDamage * 0.9f, DamageType._NONE);
        Assert.Equal(-1, boxes[0].Transform.Position.Y, 3);
        boxes[0].RecordDamage(100, DamageType._NONE);
        Assert.Equal((-0.75f, false), (boxes[0].Transform.Position.Y, game.isPlayingExpSeq));
        int before = Gold;
        boxes[0].pushCooldown = 0;
        boxes[0].RecordDamage(100, DamageType._NONE);
        Assert.True(game.isPlayingExpSeq);
        TestShip.Run(2.2f);
        Assert.Empty(MGPushableBoxManager.boxes);
        Assert.True(Gold > before);
    }

    /// <summary>Each rule is explained only once per player.</summary>
    [Fact]
    public void Two_rules_that_are_due_at_once_are_shown_one_after_the_other()
    {
        GameManager battle = TestBattle.Begin(4);
        TestShip.Run(8);
        string[] rules = ["boss_pong", "boss_mines", "boss_boxes"];
        foreach (string rule in rules)
            FirstTimeHint.Show("Knows " + rule, rule);
        List<string> read = [];
        for (int second = 0; second < 40; second++)
        {
            if (!read.Contains(battle.hud!.txtDialog!.Value))
                read.Add(battle.hud.txtDialog.Value);
            TestShip.Run(1);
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
        GameManager battle = TestBattle.Begin(4);
        TestShip.Run(8);
        battle.OnShipLost();
        FirstTimeHint.Show("KnowsRule", "boss_convoy");
        TestShip.Run(3);
        Assert.Equal(0, MGEncryptedData.GetInt("KnowsRule"));
        if (fliesOn)
            GameManager.state = GameManager.State.Playing;
        else
            battle.EndLostBattle();
        TestShip.Run(3);
        Assert.Equal(fliesOn, MGEncryptedData.GetInt("KnowsRule") == 1);
        Assert.Equal(fliesOn, battle.hud!.txtDialog!.Value == Localizer.Localize("boss_convoy"));
    }

    static T Begin<T>(string name)
        where T : Component
    {
        GameObject field = Templates.Create("Bosses/Common/" + name);
        field.SetActive(true);
        TestShip.Run(0.02f);
        return field.Get<T>()!;
    }
}
