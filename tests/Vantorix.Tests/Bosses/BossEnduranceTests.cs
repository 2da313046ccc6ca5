namespace Vantorix.Tests;

public sealed class BossEnduranceTests
{
    const float Wanted = 20;

    /// <summary>A ship with nine times the fire of another one still has to fight, and still wins sooner.</summary>
    [Fact]
    public void StrongAndWeakShipsFightAboutAsLong()
    {
        float strong = Fight(3), usual = Fight(1), weak = Fight(1 / 3f);

        Assert.InRange(usual, 0.8f * Wanted, 1.2f * Wanted);
        Assert.InRange(strong, 0.5f * Wanted, 0.95f * usual);
        Assert.InRange(weak, 1.05f * usual, 2 * Wanted);
    }

    /// <summary>Otherwise he would soon bear most of it.</summary>
    [Fact]
    public void WhatHisCrystalsAreWorthCountsInFull()
    {
        float usual = Fight(1), helped = Fight(1, static () => new GameObject("Power").Add<PowerController>().isBuffBossCrawl = true);

        Assert.InRange(usual / helped, 1.04f, 1.06f);
    }

    /// <summary>He would bear all that follows it the better, and the fight would last longer than without.</summary>
    [Fact]
    public void ABombAtTheBeginningSavesTime()
    {
        float usual = Fight(1), bombed = Fight(1, static () => ItemInGamePlay.Instance.BoomClick(true));

        Assert.InRange(bombed / usual, 0.6f, 0.95f);
    }

    [Fact]
    public void WhatKillsAtOnceStillDoes()
    {
        TinyBoss boss = new([1], static boss => boss.endurance = new BossEndurance(Wanted, 1));

        boss.Part(0).Kill(false);

        Assert.True(boss.Part(0).isDead);
    }

    static float Fight(float fire, Action? help = null)
    {
        TinyBoss boss = new([1], static boss => boss.endurance = new BossEndurance(Wanted, 1));
        help?.Invoke();
        MGBaseModule part = boss.Part(0);
        float perShot = fire * part.maxHp / Wanted / 10;
        double began = Time.Now;
        while (!part.isDead && Time.Now - began < 10 * Wanted)
        {
            part.AddHealth(-perShot, DamageType.Pure);
            part.CheckDie();
            TestShip.Run(0.1f);
        }
        return (float)(Time.Now - began);
    }
}
