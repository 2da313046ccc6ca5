namespace Vantorix.Game;

public enum BoosterType
{
    None = 0,
    Bomb = 1,
    Shield = 2,
    SlowMotion = 3,
}
