namespace NV.Input;

/// <summary>Asks with choices that are clicked or dragged.</summary>
public class ClickAndDragManager : TemplateManager;
