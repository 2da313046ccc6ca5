namespace Vantorix.Game;

/// <summary>A shock wave around the ship. The enemies that it reaches stop firing for a while.</summary>
sealed class SilentShockWaveSkill : ActiveSkill
{
    public override int Id => 12;

    protected override void Activate() => CauseBlast($"UniverseX/Blasts/Silence{SkillLevel}", ShipPosition);
}
