using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The HUD slot of an equipped expert item. It lights up while the item is active, and a second bar shows its cooldown.
/// </summary>
public sealed class ExpertItemHUDSlot : Component
{
    /// <summary>Opacity of an item that is not active.</summary>
    const float IdleAlpha = 0.4f;

    public Image icon = null!;
    public CanvasGroup face = null!;

    /// <summary>The remaining duration and the remaining cooldown.</summary>
    public MGProgressBar prog = null!;
    public MGProgressBar progCooldown = null!;

    public ExpertItem eItem { get; private set; }

    readonly List<(PlayerStatModifier Modifier, string Entry)> addedMods = [];
    PlayerStatModifier? watchingMod;
    Routine? corItem;
    Routine? corDur;
    Tween? activeTween;
    Tween? cooldownTween;
    double itemSetTime;
    float shownCooldown;
    bool skipsCooldown;
    bool isActing;

    /// <summary>The events that can activate the item, one bit each.</summary>
    public ulong Triggers { get; private set; }

    public bool IsOnCooldown => progCooldown.progress > 0;

    public float Duration => eItem.info?.duration.At((int)eItem.rarity) ?? 0;

    public void SetItem(ExpertItem item)
    {
        eItem = item;
        Triggers = ExpertConditions.HasCrewFor(item.itemId) ? item.info?.Triggers ?? 0 : 0;
        itemSetTime = Time.Now;
        prog.progress = 0;
        progCooldown.progress = 0;
        GameObject.SetActive(item.info != null);
        icon.Sprite = item.info?.icon;
        face.Alpha = IdleAlpha;
    }

    /// <summary>Shows whether an item without a duration is ready.</summary>
    public void ShowReady(bool isReady)
    {
        prog.progress = isReady ? 1 : 0;
        face.Alpha = 1;
    }

    /// <summary>Activates the item, restarting it if it is already active. Returns false during its cooldown.</summary>
    public bool Activate(ExpertItemInfo info, Enemy? enemy)
    {
        if (IsOnCooldown)
            return false;
        DeactivateSlot();
        isActing = true;
        corDur = StartRoutine(RunDuration(info));
        corItem = StartRoutine(ApplyEffects(info, enemy));
        return true;
    }

    /// <summary>Shows that the item has just taken effect.</summary>
    public void Flash()
    {
        Tweens.KillAll(face.GameObject, complete: true);
        face.Transform.PunchScale(new Vector2(0.5f), 0.45f, 2);
        SoundManager.Instance.PlaySoundFx("expert", dupDelay: 0.4f);
    }

    IEnumerator ApplyEffects(ExpertItemInfo info, Enemy? enemy)
    {
        int rarity = (int)eItem.rarity;
        float cooldown = info.cooldown.At(rarity);
        float maxCooldown = info.cooldownMax.At(rarity);
        if (maxCooldown > 0)
            cooldown = Rng.Range(cooldown, maxCooldown);
        bool isStacking = false;
        int loops = info.loops.At(rarity);
        for (int passes = loops == 0 ? 1 : loops; passes != 0 && isActing; passes--)
        {
            skipsCooldown = false;
            foreach (ExpertItem_EffectInfo effect in info.effects)
            {
                isStacking |= effect.id == ExpertItem_EffectId.AddDamagePercStack;
                Apply(info, effect, cooldown, !isStacking, enemy);
            }
            if (cooldown > 0 && !skipsCooldown)
            {
                // Start the cooldown before the tween's first update, because more hits may follow in this frame.
                progCooldown.progress = 1;
                cooldownTween = Tween.Value(1, 0, cooldown, progress => progCooldown.progress = progress, progCooldown);
                yield return Wait.Seconds(cooldown);
                progCooldown.progress = 0;
            }
            else if (passes != 1)
            {
                // Without a cooldown, still wait a frame between passes.
                yield return null;
            }
        }
    }

    void Apply(ExpertItemInfo info, ExpertItem_EffectInfo effect, float cooldown, bool replace, Enemy? enemy)
    {
        float value = effect.values.At((int)eItem.rarity);
        if (ExpertEffects.Modifier(effect.id) is not { } modifier)
        {
            watchingMod = null;
            ExpertEffects.RunAction(this, effect.id, value, enemy);
            return;
        }
        string entry = ExpertEffects.ModifierKeyOf(effect.id);
        modifier.AddMod(entry, value * 0.01f, replace);
        modifier.checkInterval = info.checkInterval.At((int)eItem.rarity);
        modifier.cooldown = cooldown;
        if (!addedMods.Contains((modifier, entry)))
            addedMods.Add((modifier, entry));
        // A chance has its own cooldown, which starts after each success.
        watchingMod = cooldown > 0 ? modifier : null;
        skipsCooldown |= cooldown > 0;
    }

    internal void SkipCooldown() => skipsCooldown = true;

    IEnumerator RunDuration(ExpertItemInfo info)
    {
        face.Alpha = 1;
        if (Duration <= 0)
        {
            prog.progress = 1;
            yield break;
        }
        activeTween = Tween.Value(1, 0, Duration, progress => prog.progress = progress, prog);
        yield return Wait.Seconds(Duration);
        if (info.triggerOnce)
            GameManager.Instance.EI_MarkOnceTriggered(info.itemId);
        EndEffects();
    }

    /// <summary>Deactivates the item and removes its stat modifiers.</summary>
    public void DeactivateSlot()
    {
        cooldownTween?.Kill();
        cooldownTween = null;
        progCooldown.progress = 0;
        Stop(ref corItem);
        EndEffects();
    }

    void EndEffects()
    {
        if (eItem.info == null)
            return;
        GameManager.Instance.RecordExpertItemUsage(eItem.itemId, (float)(Time.Now - itemSetTime));
        itemSetTime = Time.Now;
        ExpertEffects.End(eItem.itemId);
        activeTween?.Kill();
        activeTween = null;
        watchingMod = null;
        isActing = false;
        prog.progress = 0;
        face.Alpha = IdleAlpha;
        foreach ((PlayerStatModifier modifier, string entry) in addedMods)
            modifier.RemoveMod(entry);
        addedMods.Clear();
        Stop(ref corDur);
    }

    void Stop(ref Routine? routine)
    {
        if (routine != null)
            StopRoutine(routine);
        routine = null;
    }

    protected override void Update()
    {
        if (watchingMod is not { cooldown: > 0 } modifier)
            return;
        if (modifier.curCooldown > shownCooldown)
            Flash();
        shownCooldown = modifier.curCooldown;
        progCooldown.progress = shownCooldown / modifier.cooldown;
    }
}
