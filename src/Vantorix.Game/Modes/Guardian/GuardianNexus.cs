namespace Vantorix.Game;

/// <summary>
/// The nexus. An enemy that touches it takes heavy damage, but costs it a point of health. At 0 it explodes and stays
/// dark until it is restored.
/// </summary>
public sealed class GuardianNexus : Component
{
    internal const int ContactDamage = 1000;
    const float RuinedAlpha = 0.25f;
    const float ExplosionSize = 2.5f;

    public SpriteRenderer picture = null!;

    static bool IsRuined => GuardianStageManager.Instance is { NexusHp: < 1 };

    protected override void Update()
    {
        picture.Effects.Flash = Math.Max(0, picture.Effects.Flash - 3 * Time.Delta);
        picture.SetAlpha(IsRuined ? RuinedAlpha : 1);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != "Ebull" || contact.Object.Get<Enemy>() is not { } enemy)
            return;
        picture.Effects.Flash = 1;
        picture.Effects.FlashColor = Color.Hex("#FF5A4A");
        enemy.TakePureDamage(ContactDamage);
        if (IsRuined)
            return;
        GuardianStageManager.Instance?.NexusTakeDamage(1);
        SoundManager.Instance.PlaySoundFx(IsRuined ? "explosion-large" : "core-hit", dupDelay: 0.1f);
        if (IsRuined)
            GameManager.PlayOneShotExplosion("Explosion", Transform.Position, false, ExplosionSize);
    }
}
