namespace Vantorix.Game;

/// <summary>
/// The nexus. An enemy that touches it takes heavy damage, but costs it a point of health. At 0 it explodes and stays
/// dark until it is restored.
/// </summary>
public sealed class GuardianNexus : Component
{
    internal const int ContactDamage = 1000;

    /// <summary>Tag of objects that destroy the ship on contact.</summary>
    const string DeadlyTag = "Deadly";

    const float RuinedAlpha = 0.25f;
    const float ExplosionSize = 2.5f;
    const float FlashFadePerSecond = 3;

    public SpriteRenderer Picture = null!;

    static bool IsRuined => NexusHealth.Instance is { Health: < 1 };

    protected override void Update()
    {
        Picture.Effects.Flash = Math.Max(0, Picture.Effects.Flash - FlashFadePerSecond * Time.Delta);
        Picture.SetAlpha(IsRuined ? RuinedAlpha : 1);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != DeadlyTag || contact.Object.Get<Enemy>() is not { } enemy)
            return;
        Picture.Effects.Flash = 1;
        Picture.Effects.FlashColor = Color.FromHex("#FF5A4A");
        enemy.TakePureDamage(ContactDamage);
        if (IsRuined)
            return;
        NexusHealth.Instance?.TakeDamage(1);
        bool hasJustFallen = IsRuined;
        SoundManager.Instance.PlayEffect(hasJustFallen ? "explosion-large" : "core-hit", minGap: 0.1f);
        if (hasJustFallen)
            Explosions.Play("Explosion", Transform.Position, scale: ExplosionSize);
    }
}
