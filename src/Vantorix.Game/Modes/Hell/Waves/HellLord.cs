namespace Vantorix.Game;

/// <summary>The boss of the last hell level: a mini-boss with its own health value and fire attacks.</summary>
public sealed class HellLord : Component
{
    public int boss;

    /// <summary>
    /// Length of the fight, relative to a separate boss battle. It is shorter because the player has already fought two
    /// maps and a group of ghosts.
    /// </summary>
    public float share = 1;

    /// <summary>In multiples of the health of an ordinary enemy.</summary>
    public float health;

    protected override void OnEnable()
    {
        NameBossView.Show(0, 0, boss);
        MGBossVariant lord = Templates.Create(BossBook.WaveOfMiniBoss(boss), parent: Transform).Get<MGBossVariant>()!;
        lord.maxHP = health;
        lord.breath = ElementType.Fire;
        lord.MakeEasier(share);
        lord.ApplyDifficult();
    }
}
