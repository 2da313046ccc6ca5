namespace Vantorix.Tests;

static class TestBoss
{
    /// <summary>Lets a boss of the campaign fight against a ship that neither flies nor fires.</summary>
    public static BossController Meet(
        int number,
        BattleModeId mode = BattleModeId.Campaign,
        int difficulty = Difficulties.Normal
    )
    {
        TestShip ship = TestShip.CreateIdle(new Vector2(0, -5));
        GameRandom.Seed(3);
        ship.Battle.Mode = BattleMode.All.First(one => one.Id == mode);
        ship.State.Protection.ExtendInvulnerability(999);
        GameObject wave = Templates.Create(BossCatalog.GetWavePath(number, difficulty));
        // A level creates its waves inactive and sets the boss's speed when the wave begins. In a match, the boss is
        // not created before that.
        wave.SetActive(false);
        BossVariant variant = wave.Get<BossVariant>()!;
        variant.BulletSpeedFactor *= 1.1f;
        variant.CreateOrUpdateBoss();
        wave.SetActive(true);
        GameTest.Run(4);
        return BossController.AllBosses[0];
    }
}
