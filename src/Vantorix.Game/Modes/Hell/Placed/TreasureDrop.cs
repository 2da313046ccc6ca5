namespace Vantorix.Game;

/// <summary>Gold that counts at the end of a level of hell.</summary>
public sealed class TreasureDrop : DropItem
{
    const int Gold = 8;

    protected override void Jump() { }

    protected override void Take()
    {
        HellLevels.Treasure += Gold;
        SoundManager.instance.PlaySoundFx(GAMESTATE.SOUND_COIN, 0.2f);
    }
}
