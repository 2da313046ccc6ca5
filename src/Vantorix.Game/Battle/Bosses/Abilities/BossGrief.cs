namespace Vantorix.Game;

/// <summary>Makes a boss larger and faster once the other one of its pair is dead.</summary>
public sealed class BossGrief : Component
{
    public float Growth = 1.1f;
    public float TurnSpeedFactor = 2;
    public float MoveSpeedFactor = 1.5f;

    public float AnimationSpeedBonus = 1;
    public float BulletSpeedBonus = 0.5f;

    /// <summary>Hue shift in degrees; null to keep the colours.</summary>
    public float? Hue;
    public string Sound = "boss-laugh";

    public bool HasBegun { get; private set; }

    public void Begin()
    {
        if (HasBegun)
            return;
        HasBegun = true;
        if (Hue is { } hue)
            Get<HueShifter>()?.FadeTo(hue);
        SoundManager.Instance.PlayEffect(Sound);
        BossController boss = Get<BossController>()!;
        boss.Speed.SetGriefBonuses(AnimationSpeedBonus, BulletSpeedBonus);
        if (boss.Turner is { } turner)
            turner.SpeedFactor *= TurnSpeedFactor;
        if (boss.Mover is { } mover)
            mover.BaseSpeedFactor *= MoveSpeedFactor;
        Transform.LocalScale *= Growth;
    }
}
