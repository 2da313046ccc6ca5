namespace Vantorix.Game;

/// <summary>Gold that is added to the result of a hell level.</summary>
public sealed class TreasureDrop : DropItem
{
    const int Gold = 8;

    protected override void Jump() { }

    protected override void OnCollected()
    {
        HellLevels.BonusGold += Gold;
        SoundManager.instance.PlaySoundFx(Sounds.SOUND_COIN, 0.2f);
    }
}
