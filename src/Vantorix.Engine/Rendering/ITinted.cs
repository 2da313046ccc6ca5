namespace Vantorix.Engine;

/// <summary>Anything whose colour can be changed.</summary>
public interface ITinted
{
    Color Color { get; set; }
}
