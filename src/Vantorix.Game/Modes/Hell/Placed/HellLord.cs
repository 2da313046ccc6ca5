namespace Vantorix.Game;

/// <summary>Ends the last level of hell: one of the small bosses, greater than elsewhere.</summary>
public sealed class HellLord : Component
{
    public int boss;

    /// <summary>Two maps and a court of ghosts have worn whoever meets him.</summary>
    public float share = 1;

    /// <summary>In enemies of the wave.</summary>
    public float health;

    protected override void OnEnable()
    {
        NameBossView.Show(0, 0, boss);
        MGBossVariant lord = Templates.Create(BossBook.WaveOfMini(boss), parent: Transform).Get<MGBossVariant>()!;
        (lord.maxHP, lord.breath) = (health, ElementType.Fire);
        lord.Ease(share);
        lord.ApplyDifficult();
    }
}
