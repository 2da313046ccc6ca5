namespace Vantorix.Game;

/// <summary>Changes the number of bullets of one shot.</summary>
public class ShotSetting
{
    public BaseShot Shot = null!;
    public int BulletCount;

    public void ApplySettings() => Shot.BulletCount = BulletCount;
}

/// <summary>Blocks an egg-laying attack while enough units from its eggs are alive.</summary>
public class EggAttackBlocker : Component
{
    public int Phase;
    public int BlockedAttack;
    public int MaxLivingUnits;
    public string BroodId = "";
    public BossController Boss = null!;

    protected override void Wake() => Boss.Attacks.ChoosingAttack.Add(BlockAttackIfCrowded);

    public void BlockAttackIfCrowded()
    {
        if (
            Boss.PhaseIndex == Phase
            && HatchedUnits.UnitsByBrood.TryGetValue(BroodId, out List<HatchedUnit>? livingUnits)
            && livingUnits.Count >= MaxLivingUnits
        )
            Boss.CurrentPhase.Attacks.Bag.Remove(BlockedAttack);
    }
}
