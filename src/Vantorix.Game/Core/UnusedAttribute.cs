namespace Vantorix.Game;

/// <summary>
/// Marks a working component for templates that no template uses yet. Remove the mark with the first use.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class UnusedAttribute : Attribute;
