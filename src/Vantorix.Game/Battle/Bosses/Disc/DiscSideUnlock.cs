namespace Vantorix.Game;

/// <summary>Keeps some sides silent until another side has lost its guns.</summary>
public class DiscSideUnlock : Component
{
    public BossAttackSet BlockingSide = null!;
    public BossAttackSet[] BlockedSides = [];

    protected override void Start() =>
        BlockingSide.PartsByState.ForEach(part => part?.Died.Add(UnlockIfBlockerLostGuns));

    public void UnlockIfBlockerLostGuns()
    {
        if (BlockingSide.FindFirstLivingPart() < 0)
            Array.ForEach(BlockedSides, static set => set.IsSkipped = false);
    }
}
