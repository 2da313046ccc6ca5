namespace Vantorix.Game;

/// <summary>
/// Removes a boss's wings in five steps, one per call from its animation. Three wings tear off one by one, energy
/// builds up, and an explosion throws off the rest.
/// </summary>
public class BossWingLoss : Component
{
    const int SingleWingCount = 3;

    public List<GameObject> Wings = [];
    public ParticleSystem? ChargeEffect;
    public ParticleSystem? ExplosionEffect;
    public ParticleSystem? DetachEffect;
    public string DetachSound = "explosion-medium";
    public string ExplosionSound = "explosion-boss";
    public string LaughSound = "boss-laugh";

    /// <summary>Number of the last step, from 1.</summary>
    public int LastStep;

    public void Advance()
    {
        LastStep++;
        switch (LastStep)
        {
            case <= SingleWingCount:
                DetachRandomWing();
                break;
            case SingleWingCount + 1:
                ChargeEffect?.Play();
                break;
            case SingleWingCount + 2:
                ChargeEffect?.Stop();
                ThrowOffRemainingWings();
                break;
        }
    }

    public void DetachRandomWing()
    {
        if (Wings.Count == 0)
            return;
        GameObject wing = GameRandom.Pick(Wings);
        Wings.Remove(wing);
        if (DetachEffect != null)
            DetachEffect.Transform.Position = wing.Transform.Position;
        SoundManager.Instance.PlayEffect(DetachSound);
        Explode(DetachEffect, [wing]);
    }

    void ThrowOffRemainingWings()
    {
        SoundManager.Instance.PlayEffect(ExplosionSound);
        SoundManager.Instance.PlayEffect(LaughSound);
        Explode(ExplosionEffect, Wings);
        Wings.Clear();
        BattleCamera.Instance?.ShakeCamera();
    }

    void Explode(ParticleSystem? effect, List<GameObject> pieces)
    {
        effect?.Play();
        foreach (GameObject piece in pieces.Where(static piece => piece.Exists() && piece.IsActive))
        {
            Vector2 outwards = new(MathF.Sign(piece.Transform.Position.X - Transform.Position.X), 0);
            Wreckage.BlowAway(piece, outwards);
        }
    }
}
