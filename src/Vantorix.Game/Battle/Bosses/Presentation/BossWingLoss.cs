namespace Vantorix.Game;

/// <summary>
/// Removes a boss's wings in five steps, one per call from its animation. Three wings tear off one by one, energy
/// builds up, and an explosion throws off the rest.
/// </summary>
public class BossWingLoss : Component
{
    const int SingleWings = 3;

    public BossEventReceiver EventReceiver = null!;
    public List<GameObject> Wings = [];

    public List<GameObject> DestroyedByExplosion = [];
    public ParticleSystem? ChargeEffect;
    public ParticleSystem? ExplosionEffect;
    public ParticleSystem? DetachEffect;
    public string DetachSound = "explosion-medium";
    public string ExplosionSound = "explosion-boss";
    public string LaughSound = "boss-laugh";

    /// <summary>
    /// New <see cref="BossEventReceiver.MainShotRoundsRange"/> of the boss after the explosion; empty keeps the old
    /// one.
    /// </summary>
    public int[] MainShotRoundsRange = [3, 3];
    public int NextStep;

    public void Next()
    {
        int step = NextStep++;
        if (step < SingleWings)
        {
            DetachRandomWing();
        }
        else if (step == SingleWings)
        {
            ChargeEffect?.Play();
        }
        else if (step == SingleWings + 1)
        {
            ChargeEffect?.Stop();
            ThrowOffTheRest();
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

    void ThrowOffTheRest()
    {
        SoundManager.Instance.PlayEffect(ExplosionSound);
        SoundManager.Instance.PlayEffect(LaughSound);
        Explode(ExplosionEffect, Wings);
        Wings.Clear();
        DestroyedByExplosion.ForEach(static gameObject => gameObject.Destroy());
        if (MainShotRoundsRange.Length == 2)
            EventReceiver.MainShotRoundsRange = MainShotRoundsRange;
        BattleCamera.Instance?.ShakeCamera(true, 1, 0.5f, 10, 90, false, true);
    }

    void Explode(ParticleSystem? effect, List<GameObject> pieces)
    {
        effect?.Play();
        foreach (GameObject piece in pieces.Where(static piece => piece.IsAlive() && piece.Active))
        {
            Vector2 outwards = new(MathF.Sign(piece.Transform.Position.X - Transform.Position.X), 0);
            EventReceiver.BlowAway(piece, outwards);
        }
    }
}
