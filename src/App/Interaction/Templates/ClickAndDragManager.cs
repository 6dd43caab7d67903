namespace NV.Input;

/// <summary>Choices that are clicked or dragged.</summary>
public class ClickAndDragManager : TemplateManager;
