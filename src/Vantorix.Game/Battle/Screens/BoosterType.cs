namespace Vantorix.Game;

public enum BoosterType
{
    _NONE = 0,
    Bomb = 1,
    Shield = 2,
    SloMo = 3,
}
