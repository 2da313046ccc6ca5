namespace Vantorix.Game;

/// <summary>The boss of the last hell level: a mini-boss with its own health value and fire attacks.</summary>
public sealed class HellLord : Component
{
    public int MiniBossNumber;

    /// <summary>
    /// Length of the fight, relative to a separate boss battle. It is shorter because the player has already fought two
    /// maps and a group of ghosts.
    /// </summary>
    public float FightLengthFactor = 1;

    /// <summary>In multiples of the health of an ordinary enemy.</summary>
    public float HealthMultiple;

    protected override void OnEnable()
    {
        BossNameView.ShowMiniBoss(MiniBossNumber);
        BossVariant lord = Templates
            .Create(MiniBossCatalog.GetWavePath(MiniBossNumber), parent: Transform)
            .Get<BossVariant>()!;
        lord.MaxHealth = HealthMultiple;
        lord.BreathElement = ElementType.Fire;
        lord.MakeEasier(FightLengthFactor);
        lord.CreateOrUpdateBoss();
    }
}
